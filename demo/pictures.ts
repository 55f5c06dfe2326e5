/*
 * Draws the demo's pictures as SVG text, without any image files. The exported makers, such as
 * cover and avatar, hand picture some words and a drawing function; picture stores the function
 * under a hash of the words and returns the path at once, so nothing is drawn until someone calls
 * the stored function. Colours and backgrounds are chosen from the title by pick, which makes
 * every drawing repeatable. The captcha stands apart: it is drawn immediately and returned as SVG,
 * never entering the map.
 */
import { createHash } from 'node:crypto'

/** Every picture of the demo, drawn when it is first asked for. The name after "files/" is its id. */
export const pictures = new Map<string, () => string>()

/**
 * Follows the keys of motifs, so a new drawing there becomes a permitted motif by itself.
 */
export type Motif = keyof typeof motifs

/**
 * In each row the first two colours make the background gradient and the third fills the motif.
 * Adding or removing a row changes the colours of most titles, since pick divides by the number of
 * rows.
 */
const palettes = [
  ['#0b4f6c', '#1ba3a3', '#f6d98b'],
  ['#3d348b', '#7678ed', '#ffd166'],
  ['#9c2c4b', '#ef6f6c', '#ffe3c2'],
  ['#14532d', '#4ca771', '#eaf4c8'],
  ['#1e3a8a', '#4f8ef7', '#ffe08a'],
  ['#7c3a0a', '#e8963e', '#fff0c9'],
  ['#334155', '#7a93b2', '#fbbf77'],
  ['#5b2a86', '#c06bd6', '#ffd9e8'],
] as const

/** Drawn on a field of 100 by 100 in the light colour of the palette. */
const motifs = {
  book: '<path d="M50 26C38 16 20 16 10 20v58c10-4 28-4 40 6 12-10 30-10 40-6V20c-10-4-28-4-40 6z"/><path d="M50 28v54" stroke="#0003" stroke-width="3"/>',
  chart:
    '<rect x="12" y="54" width="15" height="32" rx="4"/><rect x="35" y="38" width="15" height="48" rx="4"/><rect x="58" y="24" width="15" height="62" rx="4"/><path d="M12 38 40 18l16 6L88 6" fill="none" stroke="currentColor" stroke-width="6" stroke-linecap="round" stroke-linejoin="round"/>',
  people:
    '<circle cx="36" cy="32" r="15"/><path d="M8 82c0-20 12-30 28-30s28 10 28 30z"/><circle cx="70" cy="38" r="11" opacity=".65"/><path d="M68 82c0-12-2-20-7-26 20-5 33 6 33 26z" opacity=".65"/>',
  shield:
    '<path d="M50 8 86 20v28c0 22-16 36-36 44C30 84 14 70 14 48V20z"/><path d="m33 50 12 12 23-25" fill="none" stroke="#0006" stroke-width="8" stroke-linecap="round" stroke-linejoin="round"/>',
  idea: '<path d="M50 8a30 30 0 0 0-17 55c5 4 6 7 6 12h22c0-5 1-8 6-12A30 30 0 0 0 50 8z"/><rect x="39" y="79" width="22" height="6" rx="3"/><rect x="43" y="88" width="14" height="5" rx="2.5"/>',
  talk: '<path d="M12 16h58a8 8 0 0 1 8 8v30a8 8 0 0 1-8 8H40L24 76V62H12a8 8 0 0 1-8-8V24a8 8 0 0 1 8-8z"/><path d="M86 36a8 8 0 0 1 8 8v28a8 8 0 0 1-8 8h-4v12L68 80H50a8 8 0 0 1-7-5l4-4h28a12 12 0 0 0 11-12z" opacity=".65"/>',
  gear: '<circle cx="50" cy="50" r="25" fill="none" stroke="currentColor" stroke-width="15"/><g stroke="currentColor" stroke-width="14" stroke-linecap="round"><path d="M50 14v-4M50 90v-4M14 50h-4M90 50h-4M25 25l-3-3M78 78l-3-3M75 25l3-3M22 78l3-3"/></g>',
  play: '<circle cx="50" cy="50" r="40"/><path d="M42 33v34l27-17z" fill="#0007"/>',
  trophy:
    '<path d="M28 12h44v26a22 22 0 0 1-44 0z"/><path d="M28 20H12c0 18 6 28 20 28M72 20h16c0 18-6 28-20 28" fill="none" stroke="currentColor" stroke-width="6"/><path d="M45 58h10v16H45z"/><rect x="30" y="74" width="40" height="12" rx="4"/>',
  leaf: '<path d="M88 12C40 10 12 30 14 62c1 10 5 16 10 20C30 56 46 40 66 32 48 46 36 62 32 86c34 6 58-20 56-74z"/>',
}

/**
 * All signs are replaced in one pass, so the & of a new reference is not escaped again: & becomes
 * &#38; and stays so.
 */
const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** The same words always get the same colours. */
function pick<T>(list: readonly T[], words: string, salt = 7): T {
  // The remainder keeps the sum small however long the words are. With salt 7, "a" gives 7 * 31 +
  // 97 = 314, and 314 % 8 = 2 picks the third palette. Another salt gives the same title a
  // separate choice from another list. The list must not be empty.
  let sum = salt
  for (const letter of words) sum = (sum * 31 + letter.codePointAt(0)!) % 9973
  return list[sum % list.length]!
}

/**
 * Width in units of the font size: signs beyond ÿ count as a full square, Latin letters, digits
 * and spaces as 0.56. "Java 入门" is 5 * 0.56 + 2 = 4.8.
 */
const wide = (text: string) => [...text].reduce((sum, sign) => sum + (sign > 'ÿ' ? 1 : 0.56), 0)

/** Cuts a title into lines of like length, none much wider than so many Chinese characters. */
function lines(title: string, widest: number): string[] {
  // First the number of lines is found, then the title is shared out evenly among them. On a
  // cover, widest is 6.36, so 11 Chinese characters need 2 lines of 5.5 + 0.6 = 6.1 and break as 6
  // and 5. Without the extra 0.6 they would break as 5, 5 and 1.
  const width = wide(title) / Math.ceil(wide(title) / widest) + 0.6
  // A Chinese title may break between any two characters, others only after a space, which stays
  // with the word before it. A long word is never split.
  const parts = /[一-龥]/.test(title) ? [...title] : title.split(/(?<= )/)
  const result = ['']
  for (const part of parts) {
    const last = result.length - 1
    if (wide(result[last]! + part) > width) result.push(part)
    else result[last] += part
  }
  return result
}

/**
 * The content goes in as it is, so callers escape titles and notes before they get here.
 */
const svg = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}" font-family="PingFang SC,Noto Sans CJK SC,Noto Sans SC,Microsoft YaHei,sans-serif">${content}</svg>`

function ground(width: number, height: number, [dark, bright]: readonly string[], words: string) {
  // Circles, waves or slanted bands, with all places given as parts of width and height so that
  // they fit any format. The salt 3 keeps the choice apart from that of the palette.
  const scenes = [
    `<circle cx="${width * 0.82}" cy="${height * 0.3}" r="${height * 0.62}" fill="#fff" opacity=".1"/><circle cx="${width * 0.82}" cy="${height * 0.3}" r="${height * 0.42}" fill="#fff" opacity=".1"/>`,
    `<path d="M0 ${height}V${height * 0.72}Q${width * 0.25} ${height * 0.5} ${width * 0.5} ${height * 0.72}T${width} ${height * 0.6}V${height}z" fill="#000" opacity=".12"/><path d="M0 ${height}V${height * 0.86}Q${width * 0.3} ${height * 0.7} ${width * 0.6} ${height * 0.86}T${width} ${height * 0.8}V${height}z" fill="#000" opacity=".12"/>`,
    `<path d="M${width * 0.55} 0H${width}V${height}H${width * 0.3}z" fill="#fff" opacity=".08"/><path d="M${width * 0.78} 0H${width}V${height}H${width * 0.53}z" fill="#fff" opacity=".08"/>`,
  ]
  // SVG paints in order, so callers must put this before the motif and the text.
  return `<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="${dark}"/><stop offset="1" stop-color="${bright}"/></linearGradient></defs><rect width="${width}" height="${height}" fill="url(#g)"/>${pick(scenes, words, 3)}`
}

function drawn(
  title: string,
  motif: Motif,
  {
    width,
    height,
    size,
    note = '',
  }: { width: number; height: number; size: number; note?: string },
) {
  const palette = pick(palettes, title)
  // Titles get 53% of the width, which leaves the right side to the motif. Whatever needs more
  // than three lines is cut off.
  const rows = lines(title, (width * 0.53) / size).slice(0, 3)
  // The y of a text is its baseline, hence the shift of 0.35 of the size to centre the rows. Two
  // rows on a cover start at 135 - 25.6 + 14 = 123.4, and the second follows 51.2 lower. A note
  // moves the title up by half a line.
  const top =
    height / 2 - ((rows.length - 1) * size * 1.28) / 2 + size * 0.35 - (note ? size / 2 : 0)
  const words = rows
    .map(
      (row, place) => `<tspan x="${size}" y="${top + place * size * 1.28}">${escaped(row)}</tspan>`,
    )
    .join('')
  const below = top + rows.length * size * 1.28 - size * 0.2
  // The motif's field of 100 is scaled to half the height: on a cover it is 135 wide and starts at
  // x = 312.6, while the title ends near 294. It needs both fill and color, because some motifs
  // draw their strokes in currentColor.
  return svg(
    width,
    height,
    `${ground(width, height, palette, title)}<g transform="translate(${width - height * 0.62} ${height * 0.25}) scale(${height * 0.005})" fill="${palette[2]}" color="${palette[2]}">${motifs[motif]}</g><text fill="#fff" font-size="${size}" font-weight="600">${words}</text>${note && `<text x="${size}" y="${below}" fill="#fff" opacity=".82" font-size="${size * 0.5}">${escaped(note)}</text>`}`,
  )
}

/**
 * Puts a drawing among the served files and gives the path that records carry. The same words keep
 * the same path from start to start, since browsers remember pictures.
 */
export function picture(words: string, draw: () => string): string {
  // Only the words count for the path, so makers put their kind in front; otherwise a cover and a
  // banner of one title would share a file. The note and the motif are not part of it: a later
  // call with the same words replaces the drawing.
  const id = `${createHash('md5').update(words).digest('hex').slice(0, 12)}.svg`
  pictures.set(id, draw)
  return `files/${id}`
}

/** Cover of a course, a subject, an article and the like: 16 by 9. */
export const cover = (title: string, motif: Motif) =>
  picture(`cover ${title}`, () => drawn(title, motif, { width: 480, height: 270, size: 40 }))

export const banner = (title: string, note: string, motif: Motif) =>
  picture(`banner ${title}`, () => drawn(title, motif, { width: 750, height: 340, size: 50, note }))

export const smallBanner = (title: string, note: string, motif: Motif) =>
  picture(`small ${title}`, () => drawn(title, motif, { width: 750, height: 200, size: 42, note }))

/** Fills a phone's screen. */
export const poster = (title: string, note: string, motif: Motif) =>
  picture(`poster ${title}`, () => {
    // The title stays on one line here, as lines is not used. The motif is 320 wide and begins at
    // 215, which centres it on 375 like the text.
    const palette = pick(palettes, title)
    return svg(
      750,
      1334,
      `${ground(750, 1334, palette, title)}<g transform="translate(215 380) scale(3.2)" fill="${palette[2]}" color="${palette[2]}">${motifs[motif]}</g><g fill="#fff" text-anchor="middle"><text x="375" y="880" font-size="64" font-weight="600">${escaped(title)}</text><text x="375" y="950" font-size="32" opacity=".8">${escaped(note)}</text></g>`,
    )
  })

/** Square emblem of a topic. */
export const emblem = (title: string, motif: Motif) =>
  picture(`emblem ${title}`, () => {
    // At 116 wide from 62, the motif is centred in the 240 square.
    const palette = pick(palettes, title)
    return svg(
      240,
      240,
      `${ground(240, 240, palette, title)}<g transform="translate(62 62) scale(1.16)" fill="${palette[2]}" color="${palette[2]}">${motifs[motif]}</g>`,
    )
  })

export const avatar = (fullName: string) =>
  picture(`avatar ${fullName}`, () => {
    const [dark, bright] = pick(palettes, fullName)
    // A Chinese name is shown by its last character, any other by its first letter.
    const sign = /[一-龥]/.test(fullName) ? fullName.slice(-1) : fullName[0]!
    return svg(
      160,
      160,
      `<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="${bright}"/><stop offset="1" stop-color="${dark}"/></linearGradient></defs><rect width="160" height="160" fill="url(#g)"/><text x="80" y="105" text-anchor="middle" fill="#fff" font-size="70" font-weight="600">${escaped(sign)}</text>`,
    )
  })

/**
 * Holds the path, not the drawing, and is registered on import.
 */
export const logo = picture('logo', () =>
  svg(
    360,
    120,
    '<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="#1677ff"/><stop offset="1" stop-color="#16b8a6"/></linearGradient></defs><rect x="10" y="16" width="88" height="88" rx="24" fill="url(#g)"/><path d="M28 70c12-16 26 8 52-14M28 52c12-16 26 8 52-14" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round"/><text x="118" y="66" font-size="42" font-weight="600" fill="#1d2b3a">青澜学院</text><text x="120" y="94" font-size="17" letter-spacing="3.5" fill="#76869a">QINGLAN CAMPUS</text>',
  ),
)

/** The letters of a captcha, leaning and crossed by a line. */
export function captchaPicture(text: string): string {
  const letters = [...text]
    .map((letter, place) => {
      const x = 18 + place * 26
      // The place is the salt, so a repeated letter can lean differently: "A" gives 65 % 5 = 0 and
      // leans -18 in first place, but 96 % 5 = 1 and leans 12 in second. Each letter turns about
      // its own middle.
      const lean = pick([-18, 12, -8, 20, 5], letter, place)
      return `<text x="${x}" y="34" font-size="30" font-weight="700" fill="${pick(palettes, letter)[0]}" transform="rotate(${lean} ${x + 8} 26)">${letter}</text>`
    })
    .join('')
  return svg(
    130,
    46,
    `<rect width="130" height="46" fill="#eef3f9"/><path d="M4 30Q40 4 70 26t56-8" fill="none" stroke="#8fa6c4" stroke-width="2"/>${letters}`,
  )
}
