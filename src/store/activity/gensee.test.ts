/*
 * Dispatches live session actions through the store while `answer` supplies a reply for each
 * address, so the loading of the actions and the shaping of their answers are checked together.
 * Storage is cleared after each test because the company id kept by the link test would change the
 * links of a later one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setVm } from '@/commons/session/setVm'
import { answer, refused } from '../../../tests/backEnd'
import { store } from '../store'

beforeEach(() => setVm({ $store: store, $router: {} as never }))
afterEach(() => {
  vi.unstubAllGlobals()
  localStorage.clear()
})

const join = 'course-study/gensee/front/attendee-join-url'
const attendee = (id: string) => ({
  attendeeJoinUrl: `https://live.example.com/join?k=1&id=${id}`,
  attendeeToken: 'k7',
})

test('an outside link carries its parameters in order, and its key beside it', async () => {
  localStorage.setItem('APP_CONFIG_INFO', JSON.stringify({ companyId: 'c1' }))
  // Of `a_b_c` the part between the two underscores, `b`, is what the outside link must carry as
  // `joinId`.
  answer({ [join]: attendee('a_b_c') })
  const insiderUrl = '/#/activity/gensee-share/12?genseeflag=1&company_id=c1'
  expect(await store.dispatch('getGenseeJoinId', { genseeId: 12 })).toEqual({
    insiderUrl,
    outsideUrl: `${insiderUrl}&shareFrom=outside&joinId=b`,
    attendeeToken: 'k7',
  })
})

// An empty `id` has no second part, so the action itself throws; a refused request rejects before
// any link is built.
test.each([[attendee('')], [refused(40308)]])('%j invites nobody', async (reply) => {
  answer({ [join]: reply })
  await expect(store.dispatch('getGenseeJoinId', { genseeId: 12 })).rejects.toBeTruthy()
})

test('codes are told as numbers, the ids of chat rooms as texts', async () => {
  const student = 'course-study/gensee-student'
  answer({
    [`${student}/sub-status/12`]: { subStatus: '0' },
    [`${student}/business/12`]: [{ finishStatus: '2', genseeBusiness: { businessType: '0' } }],
    'live/rtc/12': { status: '2', chatRoomId: 7 },
  })
  expect(await store.dispatch('getSubStatus', 12)).toEqual({ subStatus: 0 })
  expect(await store.dispatch('getStudentBusiness', 12)).toEqual([
    { finishStatus: 2, genseeBusiness: { businessType: 0 } },
  ])
  // The room id 7 becomes `'7'` in `liveRtcInfo` itself.
  expect(await store.dispatch('liveRtcInfo', { id: 12 })).toEqual({ status: 2, chatRoomId: '7' })
})
