import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

/** Every picture of the demo, drawn when it is first asked for. The name after "files/" is its id. */
export const pictures = new Map<string, () => string>()

const inks = ['#0b4f6c', '#3d348b', '#9c2c4b', '#14532d', '#7c3a0a', '#5b2a86']

const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** The same words always get the same one. */
function pick<T>(list: readonly T[], words: string, salt = 7): T {
  let sum = salt
  for (const letter of words) sum = (sum * 31 + letter.codePointAt(0)!) % 9973
  return list[sum % list.length]!
}

const svg = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}" font-family="PingFang SC,Noto Sans CJK SC,Noto Sans SC,Microsoft YaHei,sans-serif">${content}</svg>`

/**
 * Puts a drawing among the served files and gives the path that records carry. The same words keep
 * the same path from start to start, since browsers remember pictures.
 */
function picture(words: string, draw: () => string): string {
  const id = `${createHash('md5').update(words).digest('hex').slice(0, 12)}.svg`
  pictures.set(id, draw)
  return `files/${id}`
}

/** What is shown on the pictures that `scripts/pictures.ts` renders; there are two of each. */
export type Scene =
  | 'blocks'
  | 'books'
  | 'bulb'
  | 'chart'
  | 'checklist'
  | 'clock'
  | 'coins'
  | 'contract'
  | 'diploma'
  | 'gears'
  | 'laptop'
  | 'microphone'
  | 'mountain'
  | 'padlock'
  | 'parcels'
  | 'plant'
  | 'player'
  | 'research'
  | 'rocket'
  | 'shield'
  | 'talk'
  | 'target'
  | 'team'
  | 'trophy'

/** Cover of a course, a subject, an article and the like. */
export const cover = (scene: Scene, variant: 1 | 2 = 1) => `files/${scene}-${variant}.jpg`

export const portrait = (number: number) => `files/person-${number}.jpg`

const rendered = (name: string) =>
  readFileSync(fileURLToPath(new URL(`../media/${name}.jpg`, import.meta.url)), 'base64')

/** A rendered picture with words on it. */
const titled = (name: string, width: number, height: number, words: string) =>
  picture(`${name} ${words}`, () =>
    svg(
      width,
      height,
      `<image width="${width}" height="${height}" preserveAspectRatio="xMidYMid slice" href="data:image/jpeg;base64,${rendered(name)}"/>${words}`,
    ),
  )

/** A banner at the top of the home page, or with `isLow` one between its modules. */
export function banner(name: string, title: string, note: string, isLow = false) {
  const [height, size] = isLow ? [270, 54] : [480, 62]
  const middle = height / 2
  return titled(
    `banner-${name}`,
    1000,
    height,
    `<g fill="#fff"><text x="64" y="${middle - 4}" font-size="${size}" font-weight="600">${escaped(title)}</text><text x="66" y="${middle + size * 0.85}" font-size="${size * 0.5}" opacity=".8">${escaped(note)}</text></g>`,
  )
}

/** Fills a phone's screen. */
export const poster = (title: string, note: string) =>
  titled(
    'start',
    750,
    1334,
    `<g fill="#1f5b4f" text-anchor="middle"><text x="375" y="300" font-size="62" font-weight="600">${escaped(title)}</text><text x="375" y="368" font-size="32" opacity=".75">${escaped(note)}</text></g>`,
  )

export const logo = picture('logo', () =>
  svg(
    360,
    120,
    '<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="#0b63e5"/><stop offset="1" stop-color="#16b8a6"/></linearGradient></defs><rect x="10" y="16" width="88" height="88" rx="24" fill="url(#g)"/><path d="M28 70c12-16 26 8 52-14M28 52c12-16 26 8 52-14" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round"/><text x="118" y="66" font-size="42" font-weight="600" fill="#1d2b3a">青澜学院</text><text x="120" y="94" font-size="17" letter-spacing="3.5" fill="#76869a">QINGLAN CAMPUS</text>',
  ),
)

/** Four stations of a line and the minutes that each takes, as an exam asks about them. */
export const productionLine = picture('production line', () =>
  svg(
    640,
    220,
    `<rect width="640" height="220" fill="#f4f6f9"/>${[
      ['下料', 3],
      ['焊接', 8],
      ['装配', 5],
      ['包装', 2],
    ]
      .map(
        ([name, minutes], place) =>
          `<g transform="translate(${20 + place * 155})"><rect y="60" width="125" height="100" rx="12" fill="${inks[place]}"/><text x="62" y="105" font-size="28" fill="#fff" text-anchor="middle">${name}</text><text x="62" y="140" font-size="20" fill="#fff" text-anchor="middle">${minutes} 分钟</text></g>`,
      )
      .join('')}`,
  ),
)

/** The letters of a captcha, leaning and crossed by a line. */
export function captchaPicture(text: string): string {
  const letters = [...text]
    .map((letter, place) => {
      const x = 18 + place * 26
      const lean = pick([-18, 12, -8, 20, 5], letter, place)
      return `<text x="${x}" y="34" font-size="30" font-weight="700" fill="${pick(inks, letter)}" transform="rotate(${lean} ${x + 8} 26)">${letter}</text>`
    })
    .join('')
  return svg(
    130,
    46,
    `<rect width="130" height="46" fill="#eef3f9"/><path d="M4 30Q40 4 70 26t56-8" fill="none" stroke="#8fa6c4" stroke-width="2"/>${letters}`,
  )
}
