import * as experts from './ask/experts'
import * as feeds from './ask/feeds'
import * as moderation from './ask/moderation'
import { createState as createAsk } from './ask/state'
import * as topics from './ask/topics'
import * as writing from './ask/writing'
import type { Route } from './kernel/kernel'

/** The community of questions and answers. */
export const createState = createAsk

export const routes: Route[] = [
  ...feeds.routes,
  ...topics.routes,
  ...experts.routes,
  ...writing.routes,
  ...moderation.routes,
]
