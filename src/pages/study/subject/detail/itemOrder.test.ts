/*
 * Checks which items itemPlaces locks, with chapters written as strings of letters and the outcome
 * as one mark for each item, # being locked.
 */
import { expect, test } from 'vitest'
import type { SubjectChapter } from '@/store/study/types'
import { itemPlaces } from './itemOrder'

/** Items by letters: x open, d done, e an open elective. */
const chapter = (letters: string, learnSequence = 0) =>
  ({
    learnSequence,
    courseChapterSections: [...letters].map((letter) => ({
      required: Number(letter !== 'e'),
      progress: { finishStatus: letter === 'd' ? 2 : 0 },
    })),
  }) as unknown as SubjectChapter

// In the first case the open x of chapter one locks the x and the e of chapter two; d stays open
// because it is done, and the e before that x holds nothing up.
test.each([
  [
    'ordered: each waits for the required ones before it',
    1,
    [chapter('dex'), chapter('xde')],
    '---#-#',
  ],
  ['free, with one chapter in order', 0, [chapter('xx', 1), chapter('xx')], '-#--'],
])('%s', (_, learnSequence, subjectChapters, expected) => {
  const places = itemPlaces({ subjectChapters, learnSequence })
  expect(places.map(({ isLocked }) => (isLocked ? '#' : '-')).join('')).toBe(expected)
})
