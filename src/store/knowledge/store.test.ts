/*
 * Tests the knowledge actions and the category tree through the real store, with a faked back end,
 * router and message box. They cover the order in which pages and late answers arrive, the levels
 * that the tree keeps, and what happens when an item opens or is refused.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { messageBox } from '@/commons/screen/feedback'
import { setVm } from '@/commons/session/setVm'
import { answer, refused } from '../../../tests/backEnd'
import { store } from '../store'

// Only the box is replaced; the rest of the module stays real, so the text of a refusal is still
// looked up by the code itself.
vi.mock('@/commons/screen/feedback', async (load) => ({
  ...(await load<object>()),
  messageBox: vi.fn(),
}))

const push = vi.fn<(to: unknown) => Promise<void>>()
const list = () => store.state.knowledge.knowledgeList.map(({ id }) => id)

// The store is shared by all the tests here, so the state is put back and the mocks are emptied
// before each one.
beforeEach(() => {
  vi.resetAllMocks()
  const currentRoute = { value: { fullPath: '/knowledge' } }
  setVm({ $store: store, $router: { push, currentRoute } as never })
  store.commit('REPLACE_STATE')
})
afterEach(() => void vi.unstubAllGlobals())

test('pages follow one another; a late one of an earlier search is dropped', async () => {
  let arrive = (_: object) => {}
  // The promise hands out its `resolve`, which lets the test decide when the slow answer arrives.
  const slow = new Promise((resolve) => (arrive = resolve))
  answer({
    'course-study/knowledge/front': ({ page, type }: { page: string; type: string }) =>
      type === 'slow' ? slow : page === '4' ? {} : { items: [{ id: type + page }] },
  })
  const late = store.dispatch('getKnowledgeList', { page: 1, type: 'slow' })
  await store.dispatch('getKnowledgeList', { page: '1', type: 'pdf' })
  // The first search is answered after the second one has filled the list, and must not replace
  // it.
  arrive({ items: [{ id: 'slow' }] })
  await late
  expect(list()).toEqual(['pdf1'])
  // Page 2 is added behind page 1; the answer for page 4 has no items at all and changes nothing.
  for (const page of [2, 4]) await store.dispatch('getKnowledgeList', { page, type: 'pdf' })
  expect(list()).toEqual(['pdf1', 'pdf2'])
  await store.dispatch('getKnowledgeList', { page: '1', type: 'ppt' })
  expect(list()).toEqual(['ppt1'])
})

test('the category tree holds the two upper levels', () => {
  const category = (id: unknown, path: string, parentId?: unknown) => ({
    id,
    name: '',
    path,
    parentId,
  })
  // "d" lies on the third level and is dropped, as is the null. "c" names its parent by the text
  // "1" while that id is a number, so it is not placed under it.
  const categories = [
    category(1, '0,1'),
    null,
    category('a', '0,a'),
    category('b', '0,a,b', 'a'),
    category('c', '0,1,c', '1'),
    category('d', '0,a,b,d', 'b'),
  ]
  store.commit('SET_KNOWLEDGE_CATEGORY', { categories: categories as never })
  const tree = store.state.knowledge.categories
  expect(tree.map(({ id, childCatalogs }) => [id, childCatalogs?.map((one) => one.id)])).toEqual([
    [1, []],
    ['a', ['b']],
  ])
})

test('an item opens, or the member reads why not', async () => {
  // The first item has a record, while the second is refused with a code that the client has a
  // text for.
  answer({
    'course-study/knowledge/front/k1': { id: 'k1', auditStatus: 1 },
    'course-study/knowledge/front/k2': refused(40804),
  })
  await store.dispatch('validateKnowledgeInfo', { knowledgeId: 'k1' })
  await store.dispatch('validateKnowledgeInfo', { knowledgeId: 'k2' })
  expect(push).toHaveBeenCalledExactlyOnceWith({
    name: 'knowledge-detail-index',
    params: { id: 'k1' },
    query: { auditStatus: 1 },
  })
  // The refused item brings up the box and no navigation, as `push` was called just once, for
  // "k1".
  expect(messageBox).toHaveBeenCalledExactlyOnceWith({ message: '该知识不允许下载' })
  // The mask must be lifted after the refusal too, or the screen would stay blocked.
  expect(store.state.ask.loading).toBe(false)
})
