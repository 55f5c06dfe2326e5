/*
 * Checks what a card shows of a content and where a tap leads. For members the store's dispatch is
 * replaced by a spy, so the tests see the link without following it; for visitors a router with
 * nothing but push records the path. Each test sets isLogin itself, as the store is shared by all
 * of them.
 */
import { expect, test, vi } from 'vitest'
import { setVm } from '@/commons/session/setVm'
import { loadTexts } from '@/i18n'
import type { HomeContentItem, RankStudyItem } from '@/store/home/types'
import { store } from '@/store/store'
import { cardOf, openContent, openCourseOrSubject } from './content'

/**
 * Every item gets the id "d1" and kind 9 unless the fields say otherwise.
 */
const item = (fields: object) => ({ dataId: 'd1', dataType: 9, ...fields }) as HomeContentItem

// An empty coverPath gives way to imagePath, but an exam with only an imagePath has no cover. For
// kind 4 coverIdPath goes before coverPath. Kinds may come as strings, and the unknown 77 is drawn
// as a course.
test.each([
  [{ dataType: 9, coverPath: 'own', imagePath: 'set' }, 'own', 'course'],
  [{ dataType: '10', coverPath: '', imagePath: 'set' }, 'set', 'subject'],
  [{ dataType: 3, imagePath: 'set' }, undefined, 'exam'],
  [{ dataType: 4, coverIdPath: 'id', coverPath: 'own' }, 'id', 'activity'],
  [{ dataType: 6 }, undefined, 'cover_external'],
  [{ dataType: 77 }, undefined, 'course'],
])('the cover of %o', (fields, cover, coverKind) => {
  expect(cardOf(item(fields))).toMatchObject({ cover, coverKind, count: undefined })
})

test('a live session is named by its subject', async () => {
  // The label is compared with a text, so the texts have to be loaded before the card is made.
  await loadTexts()
  const card = cardOf(item({ dataType: 2, subject: '年终述职怎么讲', joinNumber: 7 }))
  expect(card).toMatchObject({ name: '年终述职怎么讲', label: '直播', count: 7 })
})

// Kinds and link types are numbered differently: 1 becomes 5 and 9 becomes 1, while 3 and 4 stay.
test.each([
  [1, 5],
  [2, 6],
  [3, 3],
  [4, 4],
  ['9', 1],
  [10, 2],
])('content of kind %s opens by the link type %i', (dataType, type) => {
  store.state.login.isLogin = true
  const dispatch = vi.spyOn(store, 'dispatch').mockResolvedValue(undefined as never)
  openContent(item({ dataType, id: 'record' }))
  // The link must carry the dataId "d1", not the item's own id "record".
  const link = expect.objectContaining({ type, id: 'd1' })
  expect(dispatch).toHaveBeenCalledExactlyOnceWith('gotoLinkBybusinessType', link)
})

// Only 0, as number or string, gives type 1; a missing kind counts like 2.
test.each([
  [0, 1],
  ['0', 1],
  [2, 2],
  [undefined, 2],
])('a ranked study of kind %s opens by the link type %i', (businessType, type) => {
  store.state.login.isLogin = true
  const dispatch = vi.spyOn(store, 'dispatch').mockResolvedValue(undefined as never)
  openCourseOrSubject({ id: 's1', businessType } as RankStudyItem)
  const link = expect.objectContaining({ type, id: 's1' })
  expect(dispatch).toHaveBeenCalledExactlyOnceWith('gotoLinkBybusinessType', link)
})

test.each([
  [4, '/activity/research/d1/0'],
  // Nothing leads on to a page of another site.
  [6, '/login'],
])('a visitor is led to a content of kind %i by way of the sign-in', (dataType, path) => {
  const push = vi.fn<(path: string) => void>()
  // Has to come before openContent, whose push is expected on this router.
  setVm({ $store: store, $router: { push } as never })
  store.state.login.isLogin = false
  openContent(item({ dataType }))
  expect(push).toHaveBeenCalledExactlyOnceWith(path)
})
