import type { Route } from './kernel/kernel'

/** The challenge game. */
export const createState = () => ({})

export const routes: Route[] = []
