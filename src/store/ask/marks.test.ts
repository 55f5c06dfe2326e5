/*
 * Checks what marks and other changes come to when the back end's answer is empty, lost, kept back
 * or refused. Each case lays replies under paths with `answer`, dispatches a store action and
 * compares the mark's id or whether the promise resolved.
 */
import '../screenModules'
import { asMarkup } from '@/commons/html/plainText'
import { expect, test } from 'vitest'
import { answer, by, refused } from '../../../tests/backEnd'
import { strangers } from '../../../tests/gateways'
import { store } from '../store'

/** A gateway gave up, while the back end went on. */
const LOST = refused(0, 504)
/** Somebody on the way keeps back what was sent, or the answer. */
const filtered = () => by(strangers["a company's filter"]!)
/**
 * Hands out the replies one after another and then keeps repeating the last one.
 */
const inTurn =
  (...replies: unknown[]) =>
  () =>
    replies.length > 1 ? replies.shift() : replies[0]

const follow = () => store.dispatch('attentionExpertMessage', { id: 'e1', type: 2 })
const praise = () => store.dispatch('setPraise', { objectId: 'd1', objectType: 4 })

test.each<[string, () => Promise<unknown>, Record<string, unknown>, unknown]>([
  ['a follow without an id', follow, { 'ask-bar/attention': null }, 'f1'],
  ['a follow whose answer got lost', follow, { 'ask-bar/attention': LOST }, 'f1'],
  ['a praise without an id', praise, { 'ask-bar/praise': null }, 'p1'],
  ['a praise whose answer was kept back', praise, { 'ask-bar/praise': filtered }, 'p1'],
  ['a praise that was refused', praise, { 'ask-bar/praise': refused(1) }, undefined],
])('%s', async (_, mark, answers, id) => {
  // The first two entries answer the second look that `marked` takes when a post brings no id. The
  // case's own entries come last and add the reply to the post.
  answer({
    'ask-bar/attention/is-attention': { id: 'f1' },
    'ask-bar/discuss/d1': { praise: { id: 'p1' } },
    ...answers,
  })
  // A rejection becomes an empty object, so the refused praise has no id here, although a look at
  // the discussion would have found `p1`. A clear refusal must not lead to that look.
  expect(((await mark().catch(() => ({}))) as { id?: string }).id).toBe(id)
})

test('a topic whose own record leaves its follow out', async () => {
  answer({ 'ask-bar/topic/t1': { id: 't1' }, 'ask-bar/attention/is-attention': { id: 'f1' } })
  const topic = await store.dispatch('getTopicSquareDetail', 't1')
  expect(topic.attention).toEqual({ id: 'f1' })
})

const close = () => store.dispatch('askCloseSomeOneMessageDatas', { id: 'q1' })
const unfollow = () => store.dispatch('deleteActiveExpertMessage', 'f1')
const report = () =>
  store.dispatch('postReport', {
    businessId: 'q1',
    businessType: 1,
    type: '3',
    accuseNote: asMarkup(''),
  })
// The order of replies decides. Code 70105 after a lost answer means that the first request had
// closed the question; as the first reply it means that somebody else had.
test.each<[string, () => Promise<unknown>, unknown[], string]>([
  ['closed, unheard', close, [LOST, refused(70105)], 'done'],
  ['closed by somebody else', close, [refused(70105)], 'failed'],
  ['nobody knows', close, [LOST, refused(70899)], 'failed'],
  ['unfollowed, unheard', unfollow, [LOST, refused(2)], 'done'],
  ['unfollowed, the answer kept back', unfollow, [filtered(), refused(2)], 'done'],
  ['kept back both times', unfollow, [filtered(), filtered()], 'failed'],
  ['reported, unheard', report, [LOST, refused(70401)], 'done'],
])('a change: %s', async (_, change, replies, outcome) => {
  // Every path gets the same replies, but a case calls just one of them.
  const asked = answer({
    'ask-bar/question/close/q1': inTurn(...replies),
    'ask-bar/attention/f1': inTurn(...replies),
    'ask-bar/accuse': inTurn(...replies),
  })
  const result = change().then(
    () => 'done',
    () => 'failed',
  )
  expect(await result).toBe(outcome)
  // Proves that an unclear outcome is sent once more and a clear refusal is not. `replies` still
  // has its full length, since `inTurn` shifts an array of its own.
  expect(asked).toHaveLength(replies.length)
})
