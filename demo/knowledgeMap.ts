import type { Route } from './kernel'

export const createState = () => ({})

export const routes: Route[] = []
