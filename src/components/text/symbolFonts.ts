/** Pairs of a letter and the sign that its font draws for it. */
const WINGDINGS = 'J☺L☹F☞l●m❍n■o□p□q❑r❒s◆t◆u◆v❖w◆x☒§▪¨□«★Ø➢ß←à→á↑â↓è➔ð⇨û✗ü✓ý☒þ☑'
const WINGDINGS_2 = 'O✗P✓Q☒R☑S☒£□'
const SYMBOL =
  'AΑBΒCΧDΔEΕFΦGΓHΗIΙJϑKΚLΛMΜNΝOΟPΠQΘRΡSΣTΤUΥVςWΩXΞYΨZΖaαbβcχdδeεfφgγhηiιjϕkκlλmμnνoοpπqθrρsσtτuυvϖwωxξyψzζ@≅\\∴^⊥¢′£≤¥∞«↔¬←®→°°±±²″³≥´×µ∝¶∂·•¸÷¹≠º≡»≈¼…Å⊕Æ∅Ç∩È∪É⊃Ì⊂Í⊆Î∈Ï∉Ð∠Õ∏Ö√×⋅Û⇔Þ⇒å∑ò∫'

const tableOf = (pairs: string) => new Map(pairs.match(/../gu)?.map((pair) => [pair[0]!, pair[1]!]))
const numbers = (first: number, signs: string) =>
  [...signs].map((sign, place) => [String.fromCharCode(first + place), sign] as const)

const symbol = tableOf(SYMBOL)
const wingdings = new Map([
  ...tableOf(WINGDINGS),
  ...numbers(0x81, '①②③④⑤⑥⑦⑧⑨⑩'),
  ...numbers(0x8c, '❶❷❸❹❺❻❼❽❾❿'),
])
const fonts: Record<string, Map<string, string>> = {
  symbol,
  wingdings,
  'wingdings 2': tableOf(WINGDINGS_2),
  // Where an editor has lost the font, most are dots before an item.
  '': new Map([...symbol, ...wingdings]),
}

const FAMILY = /^["'\s]*(symbol|wingdings(?: 2)?)["'\s]*(?:,|$)/i
/** Where such fonts have their signs; they also answer to the letters. */
const PRIVATE = /[\uf020-\uf0ff]/g

/** The font of signs that comes first in a list of fonts. */
export const symbolFont = (family: string): string | undefined =>
  FAMILY.exec(family)?.[1]!.toLowerCase()

/**
 * Office programs write many signs as letters of a font that phones lack: "W" for "Ω", "ü" for a tick, "l" for the dot
 * before an item.
 */
export function spelledOut(text: string, font = ''): string {
  const signs = fonts[font]!
  const letters = text.replace(PRIVATE, (sign) => {
    const letter = String.fromCharCode(sign.charCodeAt(0) - 0xf000)
    return signs.get(letter) ?? (font ? letter : '•')
  })
  return font ? letters.replace(/./g, (letter) => signs.get(letter) ?? letter) : letters
}
