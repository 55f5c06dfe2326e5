/*
 * Checks that named fields become numbers inside lists and nested objects, while null, an empty
 * text and the unnamed `id` stay.
 */
import { expect, test } from 'vitest'
import { codes } from './codes'

test('codes that come as texts are numbers, however deep they stand; all else stays', () => {
  const coded = codes('status required')
  const reply = {
    items: [{ id: '7', required: '0', progress: { status: '4', score: null } }, null],
    status: '',
  }
  expect(coded(reply)).toEqual({
    items: [{ id: '7', required: 0, progress: { status: 4, score: null } }, null],
    status: '',
  })
})
