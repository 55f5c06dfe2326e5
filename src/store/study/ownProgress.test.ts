import { expect, test } from 'vitest'
import { rootVm } from '@/commons/session/setVm'
import '../screenModules'
import { store } from '../store'
import { noteProgress, upToDate } from './ownProgress'

test('what is finished stays so where an older answer only knows that it was begun', () => {
  Object.assign(rootVm, { $store: store, global: { currentUser: { id: 'ada' } } })
  store.state.login.isLogin = true
  const told = (finishStatus: number) => upToDate('c', 'r', { finishStatus, lessonLocation: '0' })
  told(0)
  const section = { courseId: 'c', resourceId: 'r', lessonLocation: 1 }
  noteProgress(section, { finishStatus: 2, lessonLocation: '1' })
  for (const older of [0, 1]) expect(told(older)).toEqual({ finishStatus: 2, lessonLocation: '1' })
})
