import type { Route } from './kernel/kernel'

/** Subordinates, approvals, posts, votes and lecturers. */
export const createState = () => ({})

export const routes: Route[] = []
