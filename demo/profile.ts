import type { Route } from './kernel/kernel'

/** The personal centre: home, information and settings. */
export const createState = () => ({})

export const routes: Route[] = []
