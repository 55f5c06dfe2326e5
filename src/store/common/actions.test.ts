/*
 * Runs each kind of business link through the action and compares what it opens, be it a path or a
 * dispatched action.
 */
import { expect, test } from 'vitest'
import { screensArrive } from '@/commons/links/allScreens'
import { setVm } from '@/commons/session/setVm'
import { common } from './actions'

screensArrive(async () => {})

test.each([
  [{ type: 1, subjectType: 3 }, 'validateCourseInfo'],
  [{ type: 3 }, 'before_exam'],
  [{ type: 7 }, 'before_exam'],
  [{ type: 4 }, 'research_activity_access'],
  [{ type: 6 }, 'goGenseeInspect'],
  [{ type: 2, subjectType: 3 }, 'gotoEexternalActivity'],
  [{ type: 2, subjectType: 2 }, '/study/subject/game/a%2Fb'],
  [{ type: 2, subjectType: 1 }, '/study/subject/detail/a%2Fb'],
  [{ type: 5 }, '/classdetails/a%2Fb'],
  [{ type: 99 }, undefined],
])('a link with %o opens %s', async (link, opens) => {
  const opened: string[] = []
  // The router's `push` and the store's `dispatch` share this recorder, so paths and action names
  // land in one list.
  const open = async (name: string) => void opened.push(name)
  const $store = { state: { login: { isLogin: true } }, dispatch: open }
  setVm({ $store, $router: { push: open } } as never)
  const context = { commit: () => {}, dispatch: open } as never
  // The slash in the id shows that paths get it encoded, as `a%2Fb`.
  await common.actions.gotoLinkBybusinessType(context, { ...link, id: 'a/b' })
  // Type 99 must open nothing, and a second opening would fail too.
  expect(opened).toEqual(opens ? [opens] : [])
})
