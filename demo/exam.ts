/*
 * Joins the exam parts into one list of routes and one of sockets, and builds the state that they
 * share.
 */
import { answeringRoutes } from './exam/answering'
import type { ExamState } from './exam/attempts'
import { channelRoutes, channelSockets } from './exam/channel'
import { entryRoutes } from './exam/entry'
import { createMarkings, markingRoutes } from './exam/marking'
import { createPlans } from './exam/plans'
import type { Route } from './kernel/kernel'

/**
 * Standings start empty because standingOf creates each one when it is first looked up.
 */
export const createState = (): ExamState => ({
  plans: createPlans(Date.now()),
  standings: new Map(),
  channels: new Map(),
  ignoresOlder: false,
  markings: createMarkings(),
})

export const routes: Route[] = [
  ...entryRoutes,
  ...answeringRoutes,
  ...markingRoutes,
  ...channelRoutes,
]

export const sockets = channelSockets
