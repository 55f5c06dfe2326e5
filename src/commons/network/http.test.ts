import { expect, test, vi } from 'vitest'
import { http } from './http'

test.each([
  ['{"id":1}', { id: 1 }],
  ['', {}],
  ['null', {}],
  ['files/a.pdf', 'files/a.pdf'],
])('the answer %j', async (text, body) => {
  vi.stubGlobal('fetch', async () => new Response(text))
  expect(await http.post('thing')).toEqual(body)
})

test("another server's page in place of the answer is a failure, whatever its status", async () => {
  const portal = '\n<!DOCTYPE html><html><body>Sign in to the Wi-Fi</body></html>'
  vi.stubGlobal('fetch', async () => new Response(portal))
  await expect(http.post('thing')).rejects.toMatchObject({ status: 0 })
})
