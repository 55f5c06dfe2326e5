/*
 * Checks that `saveToDevice` goes by the content type of the reply: the same address fails as HTML
 * and is saved as JPEG.
 */
import { expect, test, vi } from 'vitest'
import { saveToDevice } from './photo'

test("a gateway's page in place of a picture is not saved as one", async () => {
  const save = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  Object.assign(URL, { createObjectURL: () => 'blob:1', revokeObjectURL: () => {} })
  const answer = (type: string) =>
    vi.stubGlobal('fetch', async () => new Response('x', { headers: { 'content-type': type } }))
  answer('text/html; charset=utf-8')
  expect(await saveToDevice({ src: '/files/team.jpg' })).toBe(false)
  answer('image/jpeg')
  expect(await saveToDevice({ src: '/files/team.jpg' })).toBe(true)
  // Once for two calls: the HTML reply returned false before `download` clicked a link.
  expect(save).toHaveBeenCalledOnce()
})
