import type { Route } from './kernel/kernel'

/** Learning dashboards. */
export const createState = () => ({})

export const routes: Route[] = []
