/*
 * Sends each request through the router to its path and reads that path back, so both directions
 * must agree.
 */
import { expect, test } from 'vitest'
import router from '@/start/routes'
import { allScreens } from '@/commons/links/allScreens'
import { courseRequest, courseRoute } from './courseRoute'

await allScreens()

test.each([
  [{ id: '5' }, '/study/course/detail/5'],
  [{ id: '5', type: 2 }, '/study/course/detail/5/2'],
  [{ id: '5', isRequired: 1 }, '/study/course/detail/5/0/1'],
  [{ id: '5', type: 2, isRequired: 0 }, '/study/course/detail/5/2/0'],
])('the address of a course says after a reload what it was opened with: %o', (request, path) => {
  expect(router.resolve(courseRoute(request)).path).toBe(path)
  // `toEqual` ignores undefined keys, so the 0 that fills in for `type` may read back as
  // undefined.
  expect(courseRequest(router.resolve(path).params)).toEqual(request)
})
