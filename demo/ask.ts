import * as experts from './ask/experts'
import * as feeds from './ask/feeds'
import * as moderation from './ask/moderation'
import { createState as createAsk } from './ask/state'
import * as own from './ask/own'
import * as reviews from './ask/reviews'
import * as topics from './ask/topics'
import * as writing from './ask/writing'
import type { Route } from './kernel/kernel'

/** The community of questions and answers. */
export const createState = createAsk

export const routes: Route[] = [
  // Before those that take the last part of the address for an id.
  ...own.routes,
  ...reviews.routes,
  ...feeds.routes,
  ...topics.routes,
  ...experts.routes,
  ...writing.routes,
  ...moderation.routes,
]
