import type { Route } from './kernel/kernel'

/** What members learned, collected and earned. */
export const createState = () => ({})

export const routes: Route[] = []
