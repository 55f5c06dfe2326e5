import type { Route } from './kernel/kernel'

/** Competitions, works and judging. */
export const createState = () => ({})

export const routes: Route[] = []
