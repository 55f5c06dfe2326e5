/*
 * Makes the demo's pictures as SVG text and gives out the paths under which records refer to them.
 * Most builders here go through `picture`, which files a drawing function in the shared `pictures`
 * map under a name hashed from its words; whoever serves the path looks up that name and calls the
 * function. Covers and portraits skip the map and are just paths of rendered JPEG files, while the
 * captcha is returned as SVG at once. Constants such as `logo` enter the map when the module
 * loads, the others when their builder is called.
 */
import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

/** Every picture of the demo, drawn when it is first asked for. The name after "files/" is its id. */
export const pictures = new Map<string, () => string>()

const inks = ['#0b4f6c', '#3d348b', '#9c2c4b', '#14532d', '#7c3a0a', '#5b2a86']

/**
 * Each sign becomes a numeric reference, "<" for example "&#60;". One pass handles them all, so
 * the "&" of a new reference is not replaced again. The single quote is left alone, which suits
 * text and double-quoted attributes.
 */
const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** The same words always get the same one. */
function pick<T>(list: readonly T[], words: string, salt = 7): T {
  // A small rolling hash over the characters; the remainder keeps the number low however long the
  // words are. "A" with the usual salt gives 7 × 31 + 65 = 282, and 282 % 6 = 0 takes the first of
  // six inks. Another salt gives the same words another choice.
  let sum = salt
  for (const letter of words) sum = (sum * 31 + letter.codePointAt(0)!) % 9973
  // The list must not be empty: a remainder by 0 is NaN and would find nothing.
  return list[sum % list.length]!
}

/**
 * The view box and the size are the same numbers, so one unit of a drawing is one pixel at its
 * natural size. The content goes in as it is; words from outside have to pass `escaped` before
 * they get here.
 */
const svg = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}" font-family="PingFang SC,Noto Sans CJK SC,Noto Sans SC,Microsoft YaHei,sans-serif">${content}</svg>`

/**
 * Puts a drawing among the served files and gives the path that records carry. The same words keep
 * the same path from start to start, since browsers remember pictures.
 */
function picture(words: string, draw: () => string): string {
  // The words are the identity of a picture. Two different drawings with the same words would
  // share a path, and the later one would replace the earlier, so callers put everything that
  // varies into them.
  const id = `${createHash('md5').update(words).digest('hex').slice(0, 12)}.svg`
  // The function is stored and not called, so a start does no drawing and reads no JPEG. A missing
  // file therefore shows up when its picture is asked for, and each call draws anew.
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

/**
 * Gives the path without looking whether the photo exists. Members pass their own number, so each
 * new member needs a file for it.
 */
export const portrait = (number: number) => `files/person-${number}.jpg`

/**
 * The JPEG is embedded as base64 because browsers load no outside files for an SVG that is shown
 * as an image; a link in its place would leave the ground empty.
 */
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
  // Height of the picture and size of the title. The note is half that size, and both lines are
  // set around the middle: a tall banner has its title at 240 - 4 = 236 and its note at 240 + 62 ×
  // 0.85 = 292.7, a low one at 131 and 180.9.
  const [height, size] = isLow ? [270, 54] : [480, 62]
  const middle = height / 2
  // The text passed here contains the computed positions and is part of the picture's identity, so
  // a tall and a low banner with the same name and title still get different paths.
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

/**
 * The words are fixed, so the path stays the same when the drawing is edited, and a browser may go
 * on showing the picture it remembers.
 */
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
  // The result is the SVG itself and never enters `pictures`. Letters are put in unescaped, so the
  // text must hold no markup signs.
  const letters = [...text]
    .map((letter, place) => {
      // Letters start 26 units apart: 18, 44, 70 and 96. A fifth would start at 122 of 130 and be
      // cut off, so four is the most that fits.
      const x = 18 + place * 26
      // The place serves as the salt, so that a repeated letter leans differently: "A" gives 65 %
      // 5 = 0 and -18 degrees at place 0, then (31 + 65) % 5 = 1 and 12 degrees at place 1. Its
      // colour takes no salt and stays the same.
      const lean = pick([-18, 12, -8, 20, 5], letter, place)
      // The turn is around a point within the letter. Without that centre it would go around the
      // corner of the picture and carry later letters up or down.
      return `<text x="${x}" y="34" font-size="30" font-weight="700" fill="${pick(inks, letter)}" transform="rotate(${lean} ${x + 8} 26)">${letter}</text>`
    })
    .join('')
  // Later elements cover earlier ones, so the line runs behind the letters and leaves them
  // readable.
  return svg(
    130,
    46,
    `<rect width="130" height="46" fill="#eef3f9"/><path d="M4 30Q40 4 70 26t56-8" fill="none" stroke="#8fa6c4" stroke-width="2"/>${letters}`,
  )
}

/** Goods of the points mall, drawn in a square of 200. Each takes its colour. */
const shapes = {
  // The ink is meant for the main body; handles, highlights and other details keep fixed colours,
  // so a new shape needs to look right with every pair in `shades`.
  mug: (ink: string) =>
    `<path d="M134 82h14a20 20 0 0 1 0 44h-14" fill="none" stroke="${ink}" stroke-width="10"/><path d="M58 66h78v62a20 20 0 0 1-20 20H78a20 20 0 0 1-20-20z" fill="${ink}"/><path d="M80 52c-8-10 8-12 0-22m20 22c-8-10 8-12 0-22m20 22c-8-10 8-12 0-22" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round"/>`,
  bottle: (ink: string) =>
    `<rect x="86" y="30" width="28" height="20" rx="5" fill="#39424e"/><path d="M80 52h40l8 22v82a12 12 0 0 1-12 12H84a12 12 0 0 1-12-12V74z" fill="${ink}"/><path d="M84 80v70" stroke="#fff" stroke-opacity=".45" stroke-width="7" stroke-linecap="round"/>`,
  notebook: (ink: string) =>
    `<rect x="52" y="36" width="96" height="128" rx="8" fill="${ink}"/><path d="M72 36v128" stroke="#fff" stroke-opacity=".4" stroke-width="4"/><rect x="88" y="62" width="44" height="24" rx="4" fill="#fff" fill-opacity=".9"/><path d="M128 36v128" stroke="#1d2b3a" stroke-opacity=".5" stroke-width="6"/>`,
  bag: (ink: string) =>
    `<path d="M76 74V58a24 24 0 0 1 48 0v16" fill="none" stroke="#39424e" stroke-width="8"/><path d="M48 70h104l8 90a10 10 0 0 1-10 10H50a10 10 0 0 1-10-10z" fill="${ink}"/><path d="M66 112c14-16 26 8 68-12" fill="none" stroke="#fff" stroke-width="7" stroke-linecap="round"/>`,
  umbrella: (ink: string) =>
    `<path d="M100 36a70 70 0 0 1 70 66c-12-10-24-10-35 0-11-10-24-10-35 0-11-10-24-10-35 0-11-10-23-10-35 0a70 70 0 0 1 70-66z" fill="${ink}"/><path d="M100 28v118a13 13 0 0 0 26 0" fill="none" stroke="#39424e" stroke-width="7" stroke-linecap="round"/>`,
  headphones: (ink: string) =>
    `<path d="M46 116v-12a54 54 0 0 1 108 0v12" fill="none" stroke="#39424e" stroke-width="10"/><rect x="34" y="108" width="32" height="52" rx="14" fill="${ink}"/><rect x="134" y="108" width="32" height="52" rx="14" fill="${ink}"/>`,
  lamp: (ink: string) =>
    `<path d="M62 160l28-54-26-40" fill="none" stroke="#39424e" stroke-width="8" stroke-linejoin="round"/><path d="M52 74l38-36 44 34c-20 2-36 10-48 26z" fill="${ink}"/><path d="M96 98l40-24 24 60z" fill="#ffe9a8" fill-opacity=".7"/><rect x="36" y="156" width="62" height="10" rx="5" fill="${ink}"/>`,
  card: (ink: string) =>
    `<rect x="30" y="56" width="140" height="90" rx="12" fill="${ink}"/><path d="M30 82h140" stroke="#fff" stroke-opacity=".35" stroke-width="14"/><path d="M46 126h44" stroke="#fff" stroke-width="7" stroke-linecap="round"/><circle cx="146" cy="122" r="12" fill="#ffd466"/>`,
  // Here the ink colours the pot, and the leaves stay green in every shade.
  plant: (ink: string) =>
    `<path d="M100 116c-44 0-50-32-50-50 32 0 50 16 50 50zm0 0c0-48 22-68 54-74 0 38-18 74-54 74z" fill="#3c9a66"/><path d="M64 112h72l-10 52a8 8 0 0 1-8 6H82a8 8 0 0 1-8-6z" fill="${ink}"/>`,
  speaker: (ink: string) =>
    `<rect x="58" y="34" width="84" height="134" rx="18" fill="${ink}"/><circle cx="100" cy="124" r="28" fill="#1d2b3a" fill-opacity=".75"/><circle cx="100" cy="124" r="10" fill="#fff" fill-opacity=".5"/><circle cx="100" cy="66" r="14" fill="#1d2b3a" fill-opacity=".75"/>`,
}

/**
 * Taken from the keys above, so a new shape is accepted by `product` without a change here.
 */
export type Product = keyof typeof shapes

/**
 * Pairs of a strong colour for the goods and a pale one for the ground behind them.
 */
const shades = {
  blue: ['#2f6fde', '#e6effd'],
  coral: ['#e4604a', '#fdebe7'],
  green: ['#2f8f6b', '#e4f4ed'],
  amber: ['#d98a1f', '#fcf1de'],
  violet: ['#7358c7', '#eeeafa'],
  slate: ['#52657d', '#e9edf2'],
} as const

/**
 * Kind and shade are both in the words, so each combination has one path, and asking for it twice
 * only files the same drawing again.
 */
export const product = (kind: Product, shade: keyof typeof shades) =>
  picture(`product ${kind} ${shade}`, () => {
    const [ink, ground] = shades[shade]
    // The order is the order of painting: ground, then shadow, then the goods on top of it.
    return svg(
      200,
      200,
      `<rect width="200" height="200" fill="${ground}"/><ellipse cx="100" cy="172" rx="62" ry="7" fill="#1d2b3a" opacity=".12"/>${shapes[kind](ink)}`,
    )
  })

/** The paper of a certificate, with its words where they are part of the picture. */
export const certificateSheet = (words: string) =>
  picture(`certificate ${words}`, () =>
    svg(
      1400,
      990,
      `<defs><linearGradient id="p" x2="1" y2="1"><stop stop-color="#fffdf6"/><stop offset="1" stop-color="#f6ecd2"/></linearGradient></defs><rect width="1400" height="990" fill="url(#p)"/><g fill="none" stroke="#b98a3a"><rect x="40" y="40" width="1320" height="910" stroke-width="10"/><rect x="64" y="64" width="1272" height="862" stroke-width="2"/></g><g transform="translate(1130 740)"><circle r="74" fill="#c2372b"/><circle r="60" fill="none" stroke="#fff" stroke-width="3"/><text y="14" font-size="40" fill="#fff" text-anchor="middle">青澜</text></g>${
        words &&
        `<g text-anchor="middle"><text x="700" y="330" font-size="92" fill="#7c3a0a" font-weight="600">荣誉证书</text><text x="700" y="520" font-size="44" fill="#1d2129">${escaped(words)}</text></g>`
      }`,
    ),
  )
