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

/** Selectors within the skin's scope, and their declarations. */
type Rule = [selectors: string[], declarations: string]

const text = (color: string, ...selectors: string[]): Rule => [selectors, `color: ${color}`]
const ground = (color: string, ...selectors: string[]): Rule => [selectors, `background: ${color}`]

const HEADER_ICONS = ['dian', 'search', 'shoucang', 'fenxiang', 'bangzhu', 'gonggao']

const groups: Record<keyof SkinStyles, (color: string, skin: SkinStyles) => Rule[]> = {
  themeColor: (color) => [
    ground(color, '.themeColor-background-color'),
    ground(faint(color, 0.5), '.themeColor-background-opacity-color'),
    [
      ['.themeColor-border-color', '.themeColor-border-after-color::after'],
      `border-color: ${color}`,
    ],
    [['.themeColor-border-bottom-color'], `border-bottom: 3px solid ${color}`],
    ground(color, '.themeColor-after-color span::after', '.themeColor-inside-after-color::after'),
    text(color, '.themeColor-inside-after-size-color::before', '.themeColor-color'),
    [['.themeColor-is-selected-color .van-tab--active .van-tab__text'], `border-color: ${color}`],
    text(color, '.van-picker__confirm', '.van-picker-column__item--selected'),
    text(color, '.van-tab--active', '.van-tabbar-item--active'),
    ground(color, '.van-tabs__line'),
  ],
  navBg: (color, { themeColor }) => [
    ground(color, '.navBg'),
    ...(themeColor ? [ground(themeColor, '.navBg.rank-header')] : []),
  ],
  navIcon: (color) => [
    text(
      color,
      '.navIcon',
      '.navBg .van-icon',
      ...HEADER_ICONS.map((icon) => `.navBg .icon-${icon}`),
      '.navTextDefault',
      '.van-nav-bar__title',
      '.marquee',
    ),
    ground(color, '.navTextDefault-after-line::after'),
    text('#000', '.navBg .icon-item-icon-box .icon-shoucang'),
  ],
  navSearch: (color) => [ground(faint(color, 0.2), '.navSearch')],
  navSearchFont: (color) => [text(color, '.navSearchFont', '.navSearchFont::placeholder')],
  navFont: (color) => [text(color, '.navFont-home-view')],
  newsBg: (color) => [ground(color, '.newsBg')],
  FooterNavBg: (color) => [ground(color, '.FooterNavBg')],
  FooterNavBtnBg: (color) => [text(color, '.FooterNavBtnBg')],
  FooterNavBtnOnBg: (color) => [text(color, '.FooterNavBtnOnBg')],
  FooterNavFont: (color) => [text(color, '.FooterNavFont')],
  FooterNavOnFont: (color) => [text(color, '.FooterNavOnFont')],
  channelColor: (color) => [
    [['.channelColor'], `border-left: 3px solid ${color}`],
    [['.channelColor-after::after'], `width: 3px; background: ${color}`],
  ],
}

/** Puts an organisation's colours on the classes that the screens carry for them. */
export function dynamicCss(skin?: SkinStyles | null): string | undefined {
  if (!skin) return undefined
  const colors = Object.fromEntries(
    Object.keys(groups).map((key) => [key, plainColor(skin[key as keyof SkinStyles])]),
  ) as SkinStyles
  const rules = Object.entries(groups).flatMap(([key, rulesOf]) => {
    const color = colors[key as keyof SkinStyles]
    return color ? rulesOf(color, colors).map(written) : []
  })
  if (colors.themeColor) rules.push(messageBoxButton(colors.themeColor))
  if (colors.navBg) keep('skinNavBg', colors.navBg)
  addNewStyle(rules.join('\n'))
  return colors.themeColor
}

/** A skin is text from outside: only a colour may enter the stylesheet. */
function plainColor(value: unknown): string | undefined {
  const color = String(value ?? '')
    .replace(/[;{}]/g, '')
    .trim()
  return /^#?\w+$|^\w+\([\d\s.,%/]+\)$/.test(color) ? color : undefined
}

const written = ([selectors, declarations]: Rule): string =>
  `${selectors.map((selector) => `.skinPeeler ${selector}`).join(', ')} { ${important(declarations)} }`

const important = (declarations: string) =>
  declarations
    .split('; ')
    .map((declaration) => `${declaration} !important;`)
    .join(' ')

/** Message boxes open outside the scope; their white label stays readable on the colour. */
const messageBoxButton = (color: string) =>
  `.van-dialog__confirm { ${important(`background: ${color}; color: #fff`)} }`

function faint(color: string, alpha: number): string {
  const channels = color.startsWith('#') ? hexChannels(color) : color.match(/[\d.]+/g)?.slice(0, 3)
  return channels?.length === 3 ? `rgba(${channels.join(', ')}, ${alpha})` : color
}

function hexChannels(color: string): number[] {
  const digits = color.length < 6 ? color.replace(/\w/g, '$&$&') : color
  return [1, 3, 5].map((at) => parseInt(digits.slice(at, at + 2), 16))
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
