import type { Route } from './kernel/kernel'

/** Training classes and their head teachers. */
export const createState = () => ({})

export const routes: Route[] = []
