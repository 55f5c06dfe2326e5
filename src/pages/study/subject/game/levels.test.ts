/*
 * Checks the level map by drawing it as text. Short letter strings become chapters, levelMap turns
 * them into stages, and drawn writes these as one line to compare. The later tests build the same
 * kind of chapters to see which level bars another and which chapter was finished between two
 * maps.
 */
import { expect, test } from 'vitest'
import type { SubjectChapter } from '@/store/study/types'
import { barrierOf, finishedSince, getNumber, levelMap } from './levels'

/** Chapters by letters: x open, d done, m marked done; capitals are electives. */
const chapters = (drafts: string) =>
  drafts.split(' ').map((letters, chapter) => ({
    id: chapter,
    courseChapterSections: [...letters].map((letter, at) => ({
      id: `${chapter}-${at}`,
      required: Number(letter === letter.toLowerCase()),
      progress: { finishStatus: { d: 2, m: 4 }[letter.toLowerCase()] ?? 1 },
    })),
  })) as unknown as SubjectChapter[]

/** The map from its top: "*" a passed level, "!" the current one, "+" extras, "(…)" not reached. */
function drawn(drafts: string): string {
  const { list, curSection } = levelMap(chapters(drafts))
  const stages = list.map(({ isActive, popupList, courseChapterSections }) => {
    const levels = courseChapterSections.map(
      ({ id, place, pass }) => place + (pass ? '*' : id === curSection?.id ? '!' : ''),
    )
    const stage = [...levels, ...popupList.map(() => '+')].join(' ')
    return isActive ? stage : `(${stage})`
  })
  return stages.join(' / ')
}

// In the first row, d and x of the first chapter are levels 1 and 2 and X is an extra. Level 3
// lies in the chapter behind the current level, hence the brackets.
test.each([
  ['dXx x', '(3) / 2! 1* +'],
  ['dm dX', '3* + / 2* 1*'],
  ['xd', '2* 1!'],
  ['X d x', '2! / 1* / +'],
  // Where nothing is required, everything is a level.
  ['DX X', '(3) / 2! 1*'],
])('%s becomes %s', (drafts, map) => expect(drawn(drafts)).toBe(map))

test.each([
  ['in order', true, 0, '- - 2 2'],
  ['in any order', false, 0, '- - - -'],
  ['with a chapter in order', false, 1, '- - - 3'],
])('levels %s name the one that bars the way', (_, isOrdered, learnSequence, expected) => {
  // Level 1 is passed, 2 to 4 are open. In order, 3 and 4 wait for 2; with only the second chapter
  // in order, 4 waits for 3.
  const [first, second] = chapters('dx xx')
  const map = levelMap([first!, { ...second!, learnSequence }])
  const barriers = map.total.map((level) => barrierOf(map, level, isOrdered)?.place ?? '-')
  expect(barriers.join(' ')).toBe(expected)
})

test('a chapter is finished with its last level, once', () => {
  // The second chapter is finished in both maps, so only the first one counts as new.
  const [before, now] = ['dx d', 'dd d'].map((drafts) => levelMap(chapters(drafts)))
  expect(finishedSince(before!, now!)).toMatchObject([{ id: 0 }])
  expect(finishedSince(now!, now!)).toEqual([])
})

test('numbers have two digits or more', () =>
  expect([1, 12, 100].map((place) => getNumber(place).join(''))).toEqual(['01', '12', '100']))
