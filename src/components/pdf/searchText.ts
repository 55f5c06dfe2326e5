/** Signs that look like a character, by pairs: programs that write a PDF take one for the other. */
const LOOK_ALIKES =
  '⺠民⻁虎⻄西⻅见⻆角⻉贝⻋车⻓长⻔门⻘青⻙韦⻚页⻛风⻜飞⻝食⻢马⻣骨⻤鬼⻥鱼⻦鸟⻧卤⻨麦⻩黄⻬齐⻮齿⻰龙'

const asCharacter = (sign: string) => {
  const place = LOOK_ALIKES.indexOf(sign)
  return place % 2 ? sign : LOOK_ALIKES[place + 1]!
}

/** With the characters that a member would write, and a voice can read. */
export const usualSigns = (written: string): string =>
  written
    .replace(/[\u2F00-\u2FDF\uFB00-\uFB06]/g, (sign) => sign.normalize('NFKC'))
    .replace(/[\u2E80-\u2EFF]/g, asCharacter)

/** What is written, as a search compares it. Words that a line's end parts stay apart; characters don't. */
export const searchText = (written: string): string =>
  usualSigns(written)
    .normalize('NFKC')
    .replace(/([!-~])\s*\n\s*(?=[!-~])/g, '$1 ')
    .replace(/\s*\n\s*/g, '')
    .toLowerCase()
