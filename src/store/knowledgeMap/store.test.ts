/*
 * Runs the map's actions through the whole store against prepared replies, and checks both what an
 * action returns for the map and what it leaves in the state for the lists. Replies are keyed by
 * path; a function in place of a reply makes it from what was sent. The store is reset before each
 * test, since all of them share it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setVm } from '@/commons/session/setVm'
import { answer, refused } from '../../../tests/backEnd'
import { store } from '../store'
import { mapNode } from './nodes'
import { NodeKind } from './types'

const study = 'course-study'
const legendsData = { content: 0, interested: 1, post: 2, position: 3, subordinate: 4, tags: 5 }
const pageParams = { page: 1, pageSize: 10 }
const map = () => store.state.knowledgeMap
/**
 * The id doubles as the name, so a test can recognise a node by either.
 */
const tapped = (kind: number, id: string, record = {}) =>
  mapNode({ id, name: id, kind, category: 3 }, record)
const names = (nodes: unknown) => (nodes as { showName: string }[]).map(({ showName }) => showName)

beforeEach(() => {
  setVm({ $store: store, $router: {} as never })
  store.commit('REPLACE_STATE')
})
afterEach(() => void vi.unstubAllGlobals())

test('roots: what can’t be loaded or isn’t there is missing', async () => {
  store.state.login.isLogin = true
  // The member's id from the first reply turns up again in the path of the second.
  const answers = {
    'system/setting': { currentUser: { id: 'm' } },
    'human/member/edit-detail/m': {
      majoyPosition: { id: 'p', name: '一二三四五六七八九十' },
      job: { id: 'j', name: '一二三四五六七八九十一' },
    },
    [`${study}/course-study-progress/my-subordinate`]: { items: [{ memberId: 1 }] },
    'human/member/get-member-tags': [],
  }
  answer(answers)
  await store.dispatch('mapTemplateInit', { legendsData })
  // Sorted, because roots are added as their replies arrive. A name of ten characters stays whole,
  // one of eleven is cut to ten and dots. The empty reply for groups gives no root.
  expect(names(map().initDataList).toSorted()).toEqual(
    [
      '学习内容',
      '猜你感兴趣',
      '一二三四五六七八九十',
      '一二三四五六七八九十...',
      '下属',
    ].toSorted(),
  )
  // With no replies prepared only the fixed roots are left, and their order is certain.
  answer({})
  await store.dispatch('mapTemplateInit', { legendsData })
  expect(names(map().initDataList)).toEqual(['学习内容', '猜你感兴趣'])
})

test('late answers still bring the map their nodes, but the latest tap its own list', async () => {
  // The promise runs its function at once and puts `resolve` in here; the empty function just
  // gives `arrive` a type and a first value.
  let arrive = (_: object) => {}
  const late = new Promise((resolve) => (arrive = resolve))
  answer({
    [`${study}/course-front/lecturer-course`]: ({ lecturerId, page }: Record<string, string>) =>
      lecturerId === 'a' || page === '2' ? late : { items: [{ id: 'of b', name: 'b' }] },
    'training/lecturer/find-by-member': ({ memberId }: Record<string, string>) => ({
      id: memberId,
      lectureLevel: { name: '一二三四五六七八九' },
    }),
    'training/lecturer/find-lecturers-by-ids': [{ id: 'outside' }],
  })
  // Somebody else from outside was met under the same id.
  store.commit('SET_ALL_LECTUER', [
    tapped(NodeKind.lectuer, 'b', { lecturerId: 'b', lecturerType: 0 }),
  ])
  const [a, b] = ['a', 'b'].map((id) => tapped(NodeKind.lectuer, id, { lecturerType: 1 }))
  const first = store.dispatch('lecturerRelated', { data: a!, pageParams })
  // Asked for while 'a' is the latest tap, so this page is outdated together with it.
  const page = store.dispatch('getLecturerCoursePage', {
    data: a!,
    pageParams: { page: 2, pageSize: 10 },
  })
  await store.dispatch('lecturerRelated', { data: b!, pageParams })
  // Answers both waiting requests of 'a', after 'b' has filled the list.
  arrive({ items: [{ id: 'of a', name: 'a' }] })
  expect(names(await first)).toEqual(['a'])
  await page
  expect(map().contentList.map(({ courseId }) => courseId)).toEqual(['of b'])
  // The level is that of the member: type 1 on the node outweighs the 0 met earlier. Its nine
  // characters are cut to eight.
  expect(map().lectuerTypeInfo).toEqual({ id: 'b', lectureLevelName: '一二三四五六七八...' })
})

test('required content: twelve in the list, seven on the map, and nothing of an empty record', async () => {
  // Place 0 has no name and status 4; place 1 is a subject with status 9, for which there is no
  // text.
  const records = Array.from({ length: 12 }, (_, place) => ({
    courseId: place + 1,
    courseName: place ? `${place}` : null,
    businessType: place === 1 ? 2 : undefined,
    isRequired: 1,
    finishStatus: [4, 9][place],
  }))
  answer({
    'human/tag/g': { studyConfigs: [{ businessId: 1 }, { businessId: 2 }] },
    [`${study}/course-front/course-info-progress`]: (_: unknown, form: object) => {
      expect(form).toEqual({ ids: '1,2' })
      return [null, {}, ...records]
    },
    'human/job/j': { studyConfigs: null },
  })
  const children = await store.dispatch('groupRelated', { data: tapped(NodeKind.group, 'g') })
  // Only the second record has a `businessType` other than 0, hence a single 6 among the seven.
  expect(children.map(({ disType }) => disType)).toEqual([5, 6, 5, 5, 5, 5, 5])
  expect(map().contentList).toHaveLength(12)
  expect(
    map()
      .contentList.slice(0, 2)
      .map(({ status }) => status),
  ).toEqual(['已完成', undefined])
  // Null configs ask for no content, and the twelve rows of the group have to go.
  await store.dispatch('positionRelated', { data: tapped(NodeKind.position, 'j') })
  expect(map().contentList).toEqual([])
})

test('a list goes on behind a page with a hole', async () => {
  // Ten rows are sent, one of them null. Measuring the nine that remain against a page size of ten
  // would end the list, though there are 12 records.
  const items = [null, ...Array.from({ length: 9 }, (_, place) => ({ courseId: place + 1 }))]
  answer({ [`${study}/course-study-progress/my-course-list`]: { items, recordCount: 12 } })
  await store.dispatch('getMyCourseList', { data: tapped(NodeKind.content, 'own'), pageParams })
  expect([map().contentList.length, map().hasNextPage]).toEqual([9, true])
})

test('a course: three of five lecturers on the map, and related courses that could not be loaded', async () => {
  const lecturers = Array.from({ length: 5 }, (_, place) => ({
    lecturerId: place,
    lecturerName: `${place}`,
  }))
  const asked = answer({
    [`${study}/course-front/get-lecturers-by-course-id`]: lecturers,
    [`${study}/topic/c`]: refused(2),
    [`${study}/topic/s`]: [],
  })
  const children = await store.dispatch('courseRelated', {
    data: tapped(NodeKind.course, 'c'),
    pageParams,
  })
  // The refused topics lose the list, but the lecturers are kept.
  expect([children.length, map().courseTypeInfo.length, map().isContentLost]).toEqual([3, 5, true])
  // Emptied in place, since later requests are noted in this same array.
  asked.length = 0
  await store.dispatch('courseRelated', { data: tapped(NodeKind.subject, 's'), pageParams })
  // No lecturers are asked for a subject, and without topics no second request follows.
  expect(asked).toEqual([`${study}/topic/s`])
  expect(map().isContentLost).toBe(false)
})
