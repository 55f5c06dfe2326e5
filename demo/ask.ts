import type { Route } from './kernel/kernel'

/** The community of questions and answers. */
export const createState = () => ({})

export const routes: Route[] = []
