import type { Route } from './kernel/kernel'

/** Lottery and leaderboards. */
export const createState = () => ({})

export const routes: Route[] = []
