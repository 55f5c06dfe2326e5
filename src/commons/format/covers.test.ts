/*
 * Checks which cover addresses stay as they are and which get the back end's root or a packaged
 * picture.
 */
import { expect, test } from 'vitest'
import { getModuleCoverUrl } from './covers'

test('covers', () => {
  expect(getModuleCoverUrl('/a/b.png', 'course')).toBe('https://learn.example.com/a/b.png')
  expect(getModuleCoverUrl('http://x.cn/b.png', 'course', true, true)).toBe('http://x.cn/b.png')
  expect(getModuleCoverUrl('//cdn.x.cn/b.png', 'course')).toBe('//cdn.x.cn/b.png')
  // "a" has no dot, so it counts as a folder and not as a host; the doubled slash shrinks to one.
  expect(getModuleCoverUrl('//a/b.png', 'course')).toBe('https://learn.example.com/a/b.png')
  expect(getModuleCoverUrl('', 'course', true)).toMatch(
    /^https:\/\/learn\.example\.com\/app\/wechat\/.*course.*svg/,
  )
})
