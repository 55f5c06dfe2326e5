/*
 * Draws the learning order as text, `!` for a locked chapter, `#` for a closed section and `-` for
 * an open one, and checks the reasons for closing separately.
 */
import { expect, test } from 'vitest'
import { closedBy, learningOrder } from './learningOrder'

/** Sections by a letter: d done, m marked done, x not done, e an elective that isn't done. */
const chapter = (sections: string, learnSequence = 0) => ({
  learnSequence,
  courseChapterSections: [...sections].map((letter) => ({
    required: letter === 'e' ? 0 : 1,
    finishStatus: { d: 2, m: 4 }[letter] ?? 3,
  })),
})

// In the first row `e` blocks nothing, the first `x` is open as the next to learn, and the second
// is closed behind it. The last chapter is locked, yet its section shows `-` because its own
// `learnSequence` is 0. An empty chapter stays locked, since only a section can unlock it.
test.each([
  ['ordered', 1, [chapter('de'), chapter('xx', 1), chapter('x')], '-- -# !-'],
  ['ordered, chapters free inside', 1, [chapter('dx'), chapter('xx')], '-- !--'],
  ['ordered, all done', 1, [chapter('dm', 1), chapter('ed', 1)], '-- --'],
  ['ordered, an empty chapter', 1, [chapter(''), chapter('x', 1)], '! -'],
  ['free, one chapter in order', 0, [chapter('dxx', 1), chapter('xx')], '--# --'],
])('%s: what the member may open', (_, learnSequence, chapters, expected) => {
  const order = learningOrder(chapters, { learnSequence }, ({ finishStatus }) => finishStatus)
  const drawn = order.map(
    ({ isLocked, sections }) =>
      (isLocked ? '!' : '') + sections.map((closed) => (closed ? '#' : '-')).join(''),
  )
  expect(drawn.join(' ')).toBe(expected)
})

test('a done section always opens; an ordered course waits for the progress', () => {
  const course = { learnSequence: 1 }
  expect(closedBy(course, { lockIcon: true }, { finishStatus: 4 }, false)).toBeUndefined()
  expect(closedBy(course, {}, {}, false)).toBe('progress')
  expect(closedBy(course, { lockIcon: true }, {}, true)).toBe('chapter')
  expect(closedBy({}, {}, {}, false)).toBeUndefined()
})
