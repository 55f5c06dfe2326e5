export interface Sign {
  key: string
  name: string
  /** Middle of the node's picture on the screen, in pixels. */
  x: number
  y: number
  size: number
  /** Names of lower ranks find their place first. */
  rank: number
  /** A mere dot: it has no name, and other names may cover it. */
  isDot: boolean
}

export const FONT = 11
export const GAP = 4

interface Box {
  left: number
  right: number
  top: number
  bottom: number
}

const overlap = (one: Box, other: Box) =>
  one.left < other.right &&
  other.left < one.right &&
  one.top < other.bottom &&
  other.top < one.bottom

const widthOf = (char: string) => {
  if (char === '.' || char === ' ') return FONT * 0.3
  return char > '\u2000' ? FONT : FONT * 0.6
}

/** A name as far as there is room for it. */
export function fitted(name: string, room: number): string {
  let width = 0
  let shortened = ''
  for (const char of name) {
    width += widthOf(char)
    if (!shortened || width + widthOf('…') <= room) shortened += char
    if (width > room) return `${shortened}…`
  }
  return name
}

function below({ name, x, y, size }: Sign): Box {
  const half = [...name].reduce((width, char) => width + widthOf(char), 0) / 2
  const top = y + size / 2 + GAP
  return { left: x - half, right: x + half, top, bottom: top + FONT }
}

const around = ({ x, y, size }: Sign): Box => {
  const half = size / 2
  return { left: x - half, right: x + half, top: y - half, bottom: y + half }
}

/** The nodes whose names can be read, because they cover neither each other nor another picture. */
export function legible(signs: Sign[]): Set<string> {
  const pictures = signs.filter(({ isDot }) => !isDot)
  const boxes = new Map(pictures.map((sign) => [sign, around(sign)]))
  const taken: Box[] = []
  const named = new Set<string>()
  for (const sign of pictures.toSorted((one, other) => one.rank - other.rank)) {
    const box = below(sign)
    const isFree =
      taken.every((other) => !overlap(box, other)) &&
      pictures.every((other) => other === sign || !overlap(box, boxes.get(other)!))
    if (!isFree) continue
    taken.push(box)
    named.add(sign.key)
  }
  return named
}
