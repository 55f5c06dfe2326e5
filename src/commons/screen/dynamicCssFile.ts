import { keep } from '@/platform/storage'

/** An organisation's colours. */
export interface SkinStyles {
  themeColor?: string
  navBg?: string
  navIcon?: string
  navSearch?: string
  navSearchFont?: string
  navFont?: string
  newsBg?: string
  FooterNavBg?: string
  FooterNavBtnBg?: string
  FooterNavBtnOnBg?: string
  FooterNavFont?: string
  FooterNavOnFont?: string
  channelColor?: string
}

const STYLE_ID = 'styles_js'

/**
 * `&` is the skin's scope, outside which message boxes open; `$` the colour, `$.5` the same at half its strength, and
 * `%` what the theme fills.
 */
const groups: Record<keyof SkinStyles, string> = {
  themeColor: `& .themeColor-background-color { background: %; color: var(--c-on-fill); }
& .themeColor-background-opacity-color { background: $.5; }
& .themeColor-border-color, & .themeColor-border-after-color::after { border-color: $; }
& .themeColor-border-bottom-color { border-bottom: 3px solid $; }
& .themeColor-after-color span::after, & .themeColor-inside-after-color::after { background: $; }
& .themeColor-inside-after-size-color::before, & .themeColor-color { color: $; }
& .themeColor-is-selected-color .van-tab--active .van-tab__text { border-color: $; }
& .van-picker__confirm, & .van-picker-column__item--selected { color: $; }
& .van-tab--active, & .van-tabbar-item--active { color: $; }
& .van-tabs__line { background: $; }
& .navBg.rank-header { background: %; }
.van-dialog__confirm { background: %; color: var(--c-on-fill); }`,
  navBg: '& .navBg { background: $; }',
  // `--c-header` is for whatever has a colour of its own in a header without a skin.
  navIcon: `& .navBg { --c-header: $; }
& .navIcon, & .navBg .van-icon, & .navTextDefault, & .van-nav-bar__title, & .marquee { color: $; }
& .navBg .icon-dian, & .navBg .icon-search, & .navBg .icon-shoucang { color: $; }
& .navBg .icon-fenxiang, & .navBg .icon-bangzhu, & .navBg .icon-gonggao { color: $; }
& .navTextDefault-after-line::after { background: $; }
& .navBg .icon-item-icon-box .icon-shoucang { color: #000; }`,
  navSearch: '& .navSearch { background: $.2; }',
  navSearchFont: '& .navSearchFont, & .navSearchFont::placeholder { color: $; }',
  navFont: '& .navFont-home-view { color: $; }',
  newsBg: '& .newsBg { background: $; }',
  FooterNavBg: '& .FooterNavBg { background: $; }',
  FooterNavBtnBg: '& .FooterNavBtnBg { color: $; }',
  FooterNavBtnOnBg: '& .FooterNavBtnOnBg { color: $; }',
  FooterNavFont: '& .FooterNavFont { color: $; }',
  FooterNavOnFont: '& .FooterNavOnFont { color: $; }',
  channelColor: `& .channelColor { border-left: 3px solid $; }
& .channelColor-after::after { width: 3px; background: $; }`,
}

/** Puts an organisation's colours on the classes that the screens carry for them. */
export function dynamicCss(skin?: SkinStyles | null): string | undefined {
  if (!skin) return undefined
  const themeColor = plainColor(skin.themeColor)
  const shades = shadesOf(themeColor)
  const rules = Object.entries(groups).flatMap(([key, rule]) => {
    const own = plainColor(skin[key as keyof SkinStyles])
    const color = key === 'themeColor' ? (shades?.accent ?? own) : own
    return color ? written(rule.replace(/%/g, shades?.fill ?? color), color) : []
  })
  if (shades) {
    const tokens = Object.entries(shades).map(([name, color]) => `--c-${name}: ${color};`)
    rules.push(`:root { ${tokens.join(' ')} }`)
  }
  const navBg = plainColor(skin.navBg)
  if (navBg) keep('skinNavBg', navBg)
  addNewStyle(rules.join('\n'))
  return themeColor
}

const written = (rule: string, color: string): string =>
  rule
    .replace(/&/g, '.skinPeeler')
    .replace(/;/g, ' !important;')
    .replace(/\$(\.\d)?/g, (_, alpha?: string) => (alpha ? faint(color, alpha) : color))

/** A skin is text from outside: only a colour may enter the stylesheet. */
function plainColor(value: unknown): string | undefined {
  const color = String(value ?? '')
    .replace(/[;{}]/g, '')
    .trim()
  return /^#?\w+$|^\w+\([\d\s.,%/]+\)$/.test(color) ? color : undefined
}

function faint(color: string, alpha: string): string {
  const channels = channelsOf(color)
  return channels ? `rgba(${channels.join(', ')}, 0${alpha})` : color
}

function channelsOf(color: string): number[] | undefined {
  if (/^#([\da-f]{3}){1,2}$/i.test(color)) {
    const digits = color.length < 6 ? color.replace(/\w/g, '$&$&') : color
    return [1, 3, 5].map((at) => parseInt(digits.slice(at, at + 2), 16))
  }
  const [, ...channels] = /^rgba?\((\d+)[ ,]+(\d+)[ ,]+(\d+)[ ,/)]/.exec(color) ?? []
  return channels[0] ? channels.map(Number) : undefined
}

const rgb = (channels: number[]) => `rgb(${channels.map(Math.floor).join(', ')})`

/** How light a colour looks, from 0 to 1. */
function lightness(channels: number[]): number {
  const [red, green, blue] = channels.map((one) => ((one / 255 + 0.055) / 1.055) ** 2.4)
  return 0.2126 * red! + 0.7152 * green! + 0.0722 * blue!
}

/** The page's ground: lighter shades of an accent must not make words on it fainter than on themselves. */
const GROUND = 0.91

/** A theme from here on would be another colour before it bore white words: it bears dark ones. */
const LIGHT = 0.4
/** So much of each channel is nearly white: nobody would see where a button ends. */
const PALE = 160

/**
 * What the theme colour is to all that isn't marked for a skin, by the names of the tokens: the accent is dark enough
 * for words on its weak shade. One that isn't written in figures leaves the client's own.
 */
function shadesOf(theme = '') {
  const given = channelsOf(theme)
  if (!given) return undefined
  let weak = given.map((one) => 230 + one / 10)
  // Secondary words stand on it, too.
  while (lightness(weak) < 0.88) weak = weak.map((one) => one + (255 - one) / 10)
  const most = (Math.min(lightness(weak), GROUND) + 0.05) / 4.5 - 0.05
  let channels = given
  while (lightness(channels) > most) channels = channels.map((one) => one * 0.97)
  const accent = channels === given ? theme : rgb(channels)
  const isBright = lightness(given) > LIGHT && Math.min(...given) < PALE
  const filled = isBright
    ? { fill: rgb(given), 'on-fill': 'var(--c-text)' }
    : { fill: accent, 'on-fill': '#fff' }
  return { accent, 'accent-weak': rgb(weak), ...filled }
}

export function addNewStyle(css: string): void {
  deleteStyle()
  const style = document.createElement('style')
  style.id = STYLE_ID
  style.textContent = css
  document.head.append(style)
}

export function deleteStyle(): void {
  document.getElementById(STYLE_ID)?.remove()
}
