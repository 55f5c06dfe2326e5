/*
 * Mounts the category screen with the real store and a faked back end, and checks two things for
 * each set of companies: which tabs appear, and that the member can get from a filtered choice
 * back to all courses.
 */
import { createApp, nextTick } from 'vue'
import { afterEach, expect, test, vi } from 'vitest'
import { rootVm, setVm } from '@/commons/session/setVm'
import { loadTexts } from '@/i18n'
import '@/store/screenModules'
import { store } from '@/store/store'
import { answer } from '../../../../../tests/backEnd'
import CourseCategories from './CourseCategories.vue'

afterEach(() => void vi.unstubAllGlobals())

const east = { id: 'east', name: '华东分公司' }
const group = { id: 'group', name: '青澜集团' }

// The root organisation is the group. Only a member whose companies include it sees the first tab
// under the group's name, and the group then gets no second tab; the others see that tab as all
// courses.
test.each([
  [[group, east], '集团目录 华东分公司 其他课程'],
  [[east], '全部课程 华东分公司 其他课程'],
  [[], '全部课程 其他课程'],
])('who belongs to %j finds the way back to all courses', async (companies, tabs) => {
  await loadTexts()
  setVm({ $store: store, $router: {} as never })
  rootVm.global = { currentUser: { id: 'ada', rootOrganization: group } } as never
  answer({
    'course-study/course-category/front-organization': { hierarchy: 1 },
    'course-study/course-category/front/first': [{ id: 'c', name: 'c' }],
  })
  const choose = vi.fn()
  const page = document.createElement('div')
  createApp(CourseCategories, { companies, onChoose: choose }).mount(page)
  // Queried anew at each call, because the buttons change as tabs are chosen.
  const buttons = () => [...page.querySelectorAll<HTMLElement>('button, [role=tab]')]
  const shown = () => [...page.querySelectorAll('[role=tab]')].map((tab) => tab.textContent!.trim())
  await expect.poll(() => shown().join(' ')).toBe(tabs)

  buttons()
    .find((one) => one.textContent!.includes('其他'))!
    .click()
  expect(choose).toHaveBeenLastCalledWith(expect.objectContaining({ filter: { isOther: 1 } }))
  buttons()[0]!.click()
  await nextTick()
  // The button for everything goes by either of two names, so both are accepted.
  const all = () => buttons().find((one) => ['全部', '全部课程'].includes(one.textContent!.trim()))
  await expect.poll(all).toBeDefined()
  all()!.click()
  // All courses means no choice at all, hence undefined and not an empty filter.
  expect(choose).toHaveBeenLastCalledWith(undefined)
})
