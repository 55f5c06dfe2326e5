import { createOwnDeeds } from '../own/ownDeeds'
import { createOwnRows } from '../own/ownRows'
import type { Discussion, Post } from './records'

/** Posts and discussions as the member has changed them: the next change begins with that. */
export const ownTexts = createOwnDeeds<Omit<Post & Discussion, 'id'>>('text')

/** By the post or discussion that they are about. */
export const ownDiscussions = createOwnRows<Discussion>('discussion')
