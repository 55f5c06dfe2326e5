import { expect, test } from 'vitest'
import { dynamicCss } from './dynamicCssFile'

const css = () => document.getElementById('styles_js')?.textContent ?? null

test('a skin replaces the one before', () => {
  expect(dynamicCss(null)).toBeUndefined()
  expect(css()).toBeNull()

  expect(dynamicCss({ themeColor: '#c00', navSearch: '#0f8' })).toBe('#c00')
  expect(css()).toContain(
    '.skinPeeler .navSearch { background: rgba(0, 255, 136, 0.2) !important; }',
  )
  expect(css()).toMatch(/^\.van-dialog__confirm { background: #c00 !important;/m)

  expect(dynamicCss({ navBg: '#123456' })).toBeUndefined()
  expect(css()).toBe('.skinPeeler .navBg { background: #123456 !important; }')
  expect(localStorage.getItem('skinNavBg')).toBe('#123456')

  dynamicCss({})
  expect(css()).toBe('')
})

test.each(['red } * { display: none', 'url(//x.cn/a)', 'red /*', 'rgb(1'])(
  'no way out of a rule: %s',
  (navBg) => {
    dynamicCss({ navBg, newsBg: 'rgb(1, 2, 3)' })
    expect(css()).toBe('.skinPeeler .newsBg { background: rgb(1, 2, 3) !important; }')
  },
)
