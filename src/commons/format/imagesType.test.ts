/*
 * Checks the icons by file type code: a numeric string works like the number, and codes past the
 * list or an empty one get the zip icon.
 */
import { expect, test } from 'vitest'
import { getKnowledgeType, knowledgeType } from './imagesType'

test.each([
  [0, 'mp4'],
  ['4', 'excel'],
  [7, 'txt'],
  [8, 'zip'],
  [9, 'zip'],
  [42, 'zip'],
  ['', 'zip'],
] as const)('file type %j has the %s icon', (code, name) => {
  expect(getKnowledgeType(code)).toBe(knowledgeType[name])
})
