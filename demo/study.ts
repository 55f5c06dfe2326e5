/*
 * Joins the route lists of the study modules into one, and passes on their sockets and createState
 * from a single place.
 */
import type { Route } from './kernel/kernel'
import { collectRoutes } from './study/collects'
import { learningRoutes } from './study/learning'
import { materialRoutes, studySockets } from './study/material'
import { subjectRoutes } from './study/subjectRoutes'

export { createState } from './study/standing'

export const routes: Route[] = [
  ...learningRoutes,
  ...materialRoutes,
  ...collectRoutes,
  ...subjectRoutes,
]

export const sockets = studySockets
