import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { rootVm, setVm } from '@/commons/session/setVm'
import { answer, refused } from '../../../tests/backEnd'
import '../screenModules'
import { store } from '../store'

vi.mock('@/commons/screen/feedback', async (load) => ({
  ...(await load<object>()),
  toast: vi.fn(),
}))

const router = {
  replace: vi.fn<(to: unknown) => Promise<void>>(),
  back: vi.fn<() => void>(),
  currentRoute: { value: { path: '/message/details/1' } },
  options: { history: { state: { back: '/notice' as string | null } } },
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  setVm({ $store: store, $router: router as never })
  store.commit('REPLACE_STATE')
  router.currentRoute.value = { path: '/message/details/1' }
})
afterEach(() => vi.unstubAllGlobals())

test('approvals get the names of their courses, and the rest of a page stands without', async () => {
  store.commit('USER_SIGNIN', { expire: 7, tokenType: 'Bearer', accessToken: 'a' })
  rootVm.global = { currentUser: { id: 'me' } }
  const asked = answer({
    'system/student-approved-record-like': {
      items: [{ businessId: '7_1' }, { businessId: '8_2' }],
    },
    'course-study/course-info/front/find-by-ids': [
      null,
      { id: 7, name: 'Safety', organization: { name: 'HR' } },
    ],
    'training/student/class-info/front/find-by-ids': [],
  })
  const { items } = await store.dispatch('getMessageApproval', { page: 1, pageSize: 10 })
  // "7_1" is item 7 with approval kind 1, so it takes the name of course 7 and of its
  // organization. Nothing comes back for class 8, so "8_2" gets its kind and no more. The null
  // among the courses must not upset the match.
  expect(items).toEqual([
    { businessId: '7_1', approvalType: '1', approvalContent: 'Safety', organizationName: 'HR' },
    { businessId: '8_2', approvalType: '2' },
  ])
  expect(asked[0]).toContain('page=1&pageSize=10&userId=me&type=unApproved')
})

test.each([
  ['is left by a step back', '/notice', false, [1, 0]],
  ['that opened first leads home', null, false, [0, 1]],
  ['stays out of the way of a member who has gone on', '/notice', true, [0, 0]],
])('a notice that can not be had %s', async (_, before, hasLeft, steps) => {
  router.options.history.state.back = before
  answer({
    'message-cloud/message-notice/1': () => {
      // The path changes while the request is under way, so the refusal finds the member on
      // another screen and neither step may be taken.
      if (hasLeft) router.currentRoute.value = { path: '/login' }
      return refused(2)
    },
  })
  await expect(store.dispatch('getMessageDetails', '1')).rejects.toMatchObject({ status: 400 })
  expect([router.back.mock.calls.length, router.replace.mock.calls.length]).toEqual(steps)
})

test('a notice or a homework that is gone comes as nothing', async () => {
  answer({ 'message-cloud/message-notice/1': null, 'course-study/study-task/2': null })
  for (const gone of [
    store.dispatch('getMessageDetails', '1'),
    store.dispatch('messageStudyTask', '2'),
  ]) {
    // The requests themselves succeed with null; it is the actions that turn this into a rejection
    // with status 404.
    await expect(gone).rejects.toMatchObject({ status: 404 })
  }
})
