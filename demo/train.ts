/*
 * Puts the training part together from its modules: one list of routes and one state, in which the
 * fields of createRecords lie directly beside votes, so none of them may be called votes.
 */
import type { Route } from './kernel/kernel'
import { adminRoutes } from './train/admin'
import { enrolmentRoutes } from './train/enrolment'
import { lifeRoutes } from './train/life'
import { nominationRoutes } from './train/nominations'
import { createRecords } from './train/records'
import { signRoutes } from './train/signs'
import { createVotes, voteRoutes } from './train/votes'

/** Training classes: enrolment, attendance, nominations and what happens in class. */
export const createState = () => ({
  ...createRecords(Date.now()),
  votes: createVotes(Date.now()),
})

export const routes: Route[] = [
  ...enrolmentRoutes,
  ...signRoutes,
  ...lifeRoutes,
  ...nominationRoutes,
  ...voteRoutes,
  ...adminRoutes,
]
