/*
 * Checks that what was noted on this side outlasts older answers: the first test reads it back
 * through upToDate, the second through askPlace with a prepared answer of the back end.
 */
import { beforeEach, expect, test } from 'vitest'
import { answer } from '../../../tests/backEnd'
import { rootVm } from '@/commons/session/setVm'
import '../screenModules'
import { store } from '../store'
import { askPlace } from './countedPlace'
import { noteProgress, upToDate } from './ownProgress'

beforeEach(() => {
  // Noting a finished section reads the study state through rootVm, so the store has to be there
  // first.
  Object.assign(rootVm, { $store: store, global: { currentUser: { id: 'ada' } } })
  store.state.login.isLogin = true
})

test('what is finished stays so where an older answer only knows that it was begun', () => {
  const told = (finishStatus: number) => upToDate('c', 'r', { finishStatus, lessonLocation: '0' })
  told(0)
  const section = { courseId: 'c', resourceId: 'r', lessonLocation: 1 }
  // The count's own place goes before the section's number 1, hence the text '1' expected below.
  noteProgress(section, { finishStatus: 2, lessonLocation: '1' })
  for (const older of [0, 1]) expect(told(older)).toEqual({ finishStatus: 2, lessonLocation: '1' })
})

test('a package that is left twice opens where it was left last, also where an answer knows the first time', async () => {
  const section = { courseId: 'c', resourceId: 'package' }
  // The count names no place here, so the section's own number is noted.
  const left = (lessonLocation: number) =>
    noteProgress({ ...section, lessonLocation }, { finishStatus: 1 })
  const told = { resourceId: 'package', finishStatus: 1, lessonLocation: '4' }
  answer({ 'course-study/course-front/course-section-progress': [told] })
  upToDate('c', 'package', { finishStatus: 0, lessonLocation: '' })
  left(4)
  // The answer's '4' matches the first leaving; 6 is newer and has to win.
  left(6)
  expect(await askPlace(section)()).toEqual({ place: 6 })
})
