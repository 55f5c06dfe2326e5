/*
 * Checks the rules that `dynamicCss` writes into its style element, and the contrast of the shades
 * it derives from a theme colour. The tests share one document, and each call with a skin replaces
 * the stylesheet of the call before.
 */
import { describe, expect, test } from 'vitest'
import { dynamicCss } from './dynamicCssFile'

/**
 * Null means that there is no style element, an empty text that there is one without rules.
 */
const css = () => document.getElementById('styles_js')?.textContent ?? null

test('a skin replaces the one before', () => {
  // Has to come first: no skin returns early and leaves the page as it is, here without an
  // element.
  expect(dynamicCss(null)).toBeUndefined()
  expect(css()).toBeNull()

  expect(dynamicCss({ themeColor: '#c00', navSearch: '#0f8' })).toBe('#c00')
  // `#0f8` is doubled to `#00ff88`, which gives 0, 255, 136; `$.2` in the rule adds the 0.2.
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

// Semicolons and braces are dropped before the check, so the first one fails by what is left:
// spaces and an asterisk.
test.each(['red } * { display: none', 'url(//x.cn/a)', 'red /*', 'rgb(1'])(
  'no way out of a rule: %s',
  (navBg) => {
    dynamicCss({ navBg, newsBg: 'rgb(1, 2, 3)' })
    expect(css()).toBe('.skinPeeler .newsBg { background: rgb(1, 2, 3) !important; }')
  },
)

describe('the theme is the accent', () => {
  // The colon keeps `accent` from matching `accent-weak`.
  const token = (name: string) => new RegExp(`--c-${name}: ([^;]+)`).exec(css()!)?.[1]
  // The 0.05 is added here already, so a contrast is one result divided by another. It reads
  // decimal figures only: the hex themes listed below are all darkened and so come back as
  // `rgb()`.
  const light = (color: string) => {
    const [red, green, blue] = color.match(/\d+/g)!.map((one) => {
      const part = Number(one) / 255
      return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4
    })
    return 0.2126 * red! + 0.7152 * green! + 0.0722 * blue! + 0.05
  }

  test.each([
    'rgb(11, 99, 229)',
    'rgb(18, 50, 59)',
    '#ffd400',
    '#fff',
    '#ee5a24',
    'rgb(0, 200, 120)',
    'rgba(90,160,255,0.9)',
  ])('%s is darkened until it can be read', (themeColor) => {
    dynamicCss({ themeColor })
    const accent = light(token('accent')!)
    for (const ground of [token('accent-weak')!, 'rgb(244, 245, 247)'])
      expect(light(ground) / accent).toBeGreaterThan(4.5)
    // The weak shade is lightened to at least 0.88: (0.88 + 0.05) / 0.203 is about 4.58.
    expect(light(token('accent-weak')!) / light('rgb(100, 110, 123)')).toBeGreaterThan(4.5)
    expect(css()).toContain(`.themeColor-color { color: ${token('accent')} !important; }`)

    // Words are white on it, or else as dark as any.
    const [fill, white, dark] = [token('fill')!, 'rgb(255, 255, 255)', 'rgb(29, 33, 41)'].map(light)
    const contrast = token('on-fill') === '#fff' ? white! / fill! : fill! / dark!
    expect(contrast).toBeGreaterThan(4.5)
  })

  test('a light one stays as it is on buttons', () => {
    dynamicCss({ themeColor: '#ffd100' })
    expect(token('fill')).toBe('rgb(255, 209, 0)')
    expect(css()).toContain('.van-dialog__confirm { background: rgb(255, 209, 0) !important;')
  })

  test('one that can be read stays; one without figures leaves the own accent', () => {
    dynamicCss({ themeColor: '#0f6b5c' })
    expect(token('accent')).toBe('#0f6b5c')
    // A name passes as a colour but has no channels, so no tokens are written.
    dynamicCss({ themeColor: 'teal' })
    expect(token('accent')).toBeUndefined()
  })
})
