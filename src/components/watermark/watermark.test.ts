/*
 * Checks the watermark factory against a rule put into local storage, then how rule codes are read
 * and how opacity is worked out. The factory takes its rule from storage, so each test stores
 * first and calls afterwards. Storage and page are reset before the tests of the describe block
 * only.
 */
import { beforeEach, describe, expect, test } from 'vitest'
import watermark from '.'
import { visibility } from './rule'

const due = { enablePrevent: '1', watermarkState: 1, watermarkContent: '1', watermarkText: '林晓' }
const store = (rule: unknown) =>
  localStorage.setItem('COURSE_WATERMAKING', typeof rule === 'string' ? rule : JSON.stringify(rule))

describe('the watermark factory', () => {
  beforeEach(() => {
    localStorage.clear()
    document.body.innerHTML = '<section><p>text</p></section>'
  })
  const layers = () => document.querySelectorAll('section > .watemark-wp')

  test('lays one layer as the first child, whoever asks again', () => {
    store(due)
    watermark({ el: 'section' })
    // The second call still returns the mark's data, and the single layer shows that it adds none.
    expect(watermark({ el: 'section' })).toMatchObject({ font: '林晓' })
    expect(layers()).toHaveLength(1)
    expect(document.querySelector('section')!.firstElementChild).toBe(layers()[0])
  })

  // Texts are stored as they stand and objects as JSON, so the broken rule reaches the factory
  // unparsed.
  test.each([
    ['no rule', ''],
    ['a broken rule', '{"enablePrevent'],
    ['a rule that is none', 'null'],
    ['the guard is off', { ...due, enablePrevent: '0' }],
    ['no watermark', { ...due, watermarkState: 0 }],
  ])('%s: nothing is drawn', (_, rule) => {
    store(rule)
    expect(watermark({ el: 'section' })).toBeUndefined()
    expect(layers()).toHaveLength(0)
  })

  test.each([
    ['https://cdn.example.com/mark.png', 'https://cdn.example.com/mark.png'],
    ['', expect.stringContaining('album')],
  ])('the picture of the file "%s"', (file, path) => {
    store({ ...due, watermarkContent: '2', file })
    expect(watermark({ el: 'section' })).toMatchObject({ path })
  })
})

test('a rule with numbers for codes is the same rule', () => {
  store({ ...due, enablePrevent: 1, watermarkContent: 2 })
  expect(watermark()).toMatchObject({ watermarkContent: '2' })
})

test('opacity names the transparency', () => {
  // Transparency is a percentage taken off 1: 30 gives 0.7, the text '100' gives 0, and undefined
  // counts as 0 and gives 1.
  expect([0, 30, '100', undefined].map((one) => visibility(one))).toEqual([1, 0.7, 0, 1])
})
