import { createOwnDeeds } from '../ownDeeds'
import type { Row } from './lists'
import type { Expert, Topic } from './records'

/* What the member has just done. Whoever reads some of these shows them as they are since. */

export const rowDeeds = createOwnDeeds<Row>()
export const expertDeeds = createOwnDeeds<Expert>()
/** Of the list of those whom the member follows. */
export const followedExperts = createOwnDeeds<Expert[]>()
export const topicDeeds = createOwnDeeds<Topic>()
