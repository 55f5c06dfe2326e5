/*
 * Runs `resume` through a table of cases, with the size on the device and the server's answer both
 * faked. Each row gives the bytes on the device, the reply, the version kept from before and the
 * expected place to go on.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { removeAt, sizeAt } from './files'
import { resume } from './transfer'

vi.mock('./files', () => ({ sizeAt: vi.fn(), removeAt: vi.fn() }))

// Without this the calls of `removeAt` would add up from row to row.
beforeEach(() => vi.clearAllMocks())

/**
 * `look` makes the version "900 b" of these two headers, so a kept "900 a" means another file.
 */
const part = { status: 206, headers: { 'Content-Range': 'bytes 0-0/900', ETag: 'b' } }
const whole = { status: 200, headers: { 'Content-Length': '900' } }

test.each([
  ['a part', 400, part, '900 b', { start: 400, isWhole: false }],
  ['a part of another file', 400, part, '900 a', { start: 0, isWhole: false }],
  ['too much', 901, part, '', { start: 0, isWhole: false }],
  ['all of it', 900, part, '', { start: 900, isWhole: true }],
  ['a part, of a server without ranges', 400, whole, '', { start: 0, isWhole: false }],
  ['all of it, of a server without ranges', 900, whole, '', { start: 900, isWhole: true }],
  ['a part, without a network', 400, undefined, '', { start: 400, isWhole: false }],
])('on the device lies %s', async (_, onDevice, reply, version, goesOn) => {
  vi.mocked(sizeAt).mockResolvedValue(onDevice)
  vi.stubGlobal('fetch', async () => {
    if (!reply) throw new TypeError('Failed to fetch')
    return new Response('', reply)
  })
  expect(await resume({ url: 'a.pdf', path: 'a', total: 900, version })).toMatchObject(goesOn)
  // Each row has bytes on the device, so a start at 0 means that they were removed first.
  expect(removeAt).toHaveBeenCalledTimes(goesOn.start ? 0 : 1)
})
