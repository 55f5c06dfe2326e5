/*
 * Checks that chosen answers outlast closing a vote and find their options again when it is
 * reopened. The helper open sets the back end's reply, mounts useVote under a route with the
 * vote's id and waits for the questions. Each test uses its own id, which keeps their stored
 * answers apart.
 */
import { createApp } from 'vue'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { openWork } from '@/commons/keeping/work'
import { setVm } from '@/commons/session/setVm'
import '@/store/screenModules'
import { store } from '@/store/store'
import { answer } from '../../../../tests/backEnd'
import { useVote } from './useVote'

afterEach(() => void vi.unstubAllGlobals())

/** As the back end numbers them anew each time: questions with their options. */
type Written = [content: string, ...options: string[]][]

/**
 * Question ids follow the place, so putting a question in front shifts them. Type 2 lets
 * changeEvent add to a choice instead of replacing it.
 */
async function open(id: string, written: Written) {
  answer({
    'exam/vote/front/paper': {
      id,
      questions: written.map(([content, ...options], place) => ({
        id: place + 1,
        type: 2,
        content,
        questionAttrs: options.map((value, at) => ({ name: 'ABC'[at], value })),
      })),
    },
  })
  const routes = [{ path: '/:type/:id', component: { render: () => null } }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push(`/answer/${id}`)
  setVm({ $store: store, $router: router })
  let vote!: ReturnType<typeof useVote>
  // useVote needs a component's setup for its route and router, so a component that renders
  // nothing runs it.
  const app = createApp({ setup: () => ((vote = useVote()), () => null) }).use(router)
  app.mount(document.createElement('div'))
  await expect.poll(() => vote.data.length).toBe(written.length)
  return { vote, close: () => app.unmount() }
}

const where = ['在哪里？', '餐厅', '露台', '教室'] as const
const when = ['哪天？', '周二', '周三'] as const

test('what was chosen stays with its words, whatever the author puts before them', async () => {
  const { vote, close } = await open('moved', [[...where], [...when]])
  vote.changeEvent(vote.data[0]!, 'B')
  vote.changeEvent(vote.data[1]!, 'A')
  close()
  const again = await open('moved', [
    ['唱什么？', '合唱', '独唱'],
    [...when],
    ['在哪里？', '江边', '露台'],
  ])
  // The place question moved from id 1 to 3, and its chosen terrace is still option B there; the
  // new first question has no answer.
  expect(again.vote.data.map(again.vote.answerOf)).toEqual([[], ['A'], ['B']])
  again.close()
})

test('a phone still knows what an older version of the client has kept', async () => {
  const work = await openWork<{ answers: object }>('class vote', 'older')
  // Kept here are bare option keys by question id, without the words, so they can be matched by id
  // alone.
  await work.put('answers', { 1: ['C'], 2: ['A'] })
  const { vote, close } = await open('older', [[...where], [...when]])
  await expect.poll(() => vote.data.map(vote.answerOf)).toEqual([['C'], ['A']])
  vote.changeEvent(vote.data[1]!, 'B')
  // Changing the second question rewrites the kept answers of both, and the first must keep its C
  // through that.
  expect(vote.data.map(vote.answerOf)).toEqual([['C'], ['A', 'B']])
  close()
})
