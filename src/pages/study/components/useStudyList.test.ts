/*
 * Runs the course list against a faked back end, inside a mounted app with a real router. It first
 * waits until the states that the list lacks are filled in despite one refused answer, then
 * changes the faked states, reports a study and expects the cards to follow.
 */
import { createApp } from 'vue'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { countedBehind } from '@/commons/screen/visits'
import { setVm } from '@/commons/session/setVm'
import '@/store/screenModules'
import { store } from '@/store/store'
import { answer, refused } from '../../../../tests/backEnd'
import { useCourseList } from '../course/list/useCourseList'

const front = 'course-study/course-front'

afterEach(() => void vi.unstubAllGlobals())

test('each card tells its state, also where the list leaves it out and the first answer fails, and follows what was done behind it', async () => {
  const states: Record<string, number> = { a: 1, b: 2 }
  let isDown = true
  const asked = answer({
    [front]: { items: [{ id: 'a' }, { id: 'b', finishStatus: 2 }, { id: 'c' }] },
    [`${front}/course-info-progress`]: ({ ids = '' }) => {
      // Refuses once and answers from then on, so the states can arrive by a further attempt
      // alone; hence the long timeout below.
      if (isDown) return ((isDown = false), refused(1, 500))
      return ids
        .split(',')
        .filter((id) => id in states)
        .map((courseId) => ({
          id: `record of ${courseId}`,
          courseId,
          finishStatus: states[courseId],
        }))
    },
    [`${front}/doc-progress`]: { resourceId: 'a1', finishStatus: 2 },
  })
  const routes = [{ path: '/', component: { render: () => null } }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/')
  setVm({ $store: store, $router: router })
  let list!: ReturnType<typeof useCourseList>
  // The list asks for the router and ties itself to a component's life, so it has to be called
  // within a setup function.
  createApp({ setup: () => ((list = useCourseList()), () => null) })
    .use(router)
    .mount(document.createElement('div'))
  const shown = () => list.courseList.value.map(({ id, finishStatus }) => `${id} ${finishStatus}`)
  await expect.poll(shown, { timeout: 9000 }).toEqual(['a 1', 'b 2', 'c 0'])
  // b brought its own state along, so a and c are asked about; c has no record yet and shows 0.
  expect(asked).toContain(`${front}/course-info-progress?ids=a%2Cc`)

  // The last study of a course is counted after its list is back in front, and another one was given up meanwhile.
  Object.assign(states, { a: 2, c: 3 })
  await store.dispatch('commitDocProgress', {
    courseId: 'a',
    sectionId: 's',
    studyTime: 9,
    lessonLocation: 3,
  })
  countedBehind.value++
  await expect.poll(shown).toEqual(['a 2', 'b 2', 'c 3'])
})
