/*
 * Checks how the class actions fill in what the server leaves out or doesn't know yet: the total
 * of the sign-in tabs, and the member's place just after enrolling. The requests are replaced by
 * spies, so the answers may lag behind the enrolment on purpose.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { HttpFailure, http } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import {
  classSignupPostDataAction,
  frontCheck,
  getReportDataFn,
  getSignCountDatas,
  student_plusCheck,
} from './classActions'

beforeEach(() => {
  const $store = { state: { login: { isLogin: true } } }
  Object.assign(rootVm, { $store, global: { currentUser: { id: 'm1' } } })
})

// In the first row the total is missing and becomes 5 + 1 = 6. In the second, state 4 lands before
// state 3, as the tabs stand. In the third, the text '0' turns even a total of 9 into 0.
test.each([
  [1, { 1: 5, 2: 1 }, [6, 5, 1, 0, 0]],
  [undefined, { 0: 9, 3: 2, 4: 1 }, [9, 0, 0, 1, 2]],
  ['0', { 0: 9 }, [0, 0, 0, 0, 0]],
])('sign-ins %s, counted %o', async (isOpenSign, counts, expected) => {
  vi.spyOn(http, 'get').mockResolvedValue(counts)
  const tabItems = expected.map(() => ({ name: '', num: 1 }))
  await getSignCountDatas({}, { id: 'c', isOpenSign, tabItems })
  expect(tabItems.map(({ num }) => num)).toEqual(expected)
})

test.each([student_plusCheck, frontCheck])(
  'the gate of a class lets in who has just enrolled, though its answer is behind: %o',
  async (check) => {
    // The enrolment says 2 at once, while the gate's own answer still has no place.
    vi.spyOn(http, 'post').mockResolvedValue({ id: 1, status: 2 })
    vi.spyOn(http, 'get').mockResolvedValue({ classStudent: null, currentTime: 5 })
    await classSignupPostDataAction({}, { classId: 'd' })
    const told = await check({}, { classId: 'd' })
    expect(told).toMatchObject({ classStudent: { status: 2 }, currentTime: 5 })
  },
)

test('whoever is in a class at once is not told to wait by a server that refuses to tell of nobody', async () => {
  vi.spyOn(http, 'post').mockResolvedValue({})
  const read = vi.spyOn(http, 'get').mockRejectedValueOnce(new HttpFailure(404))
  const own = async () => (await getReportDataFn({}, { classId: 'c' })).classStudent
  expect(await own()).toBeUndefined()
  await classSignupPostDataAction({}, { classId: 'c' })
  // The empty reply to the enrolment was noted as waiting; the status 2 that the server now tells
  // must win over that note.
  read.mockResolvedValue({ id: 1, status: 2 })
  expect(await own()).toMatchObject({ status: 2 })
})
