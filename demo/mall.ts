import type { Route } from './kernel/kernel'

/** The points mall, addresses and orders. */
export const createState = () => ({})

export const routes: Route[] = []
