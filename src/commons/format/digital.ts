/** No screen uses it; the platform knows its name. */

const digits = '零一二三四五六七八九'
const units = ['', '十', '百', '千', '万', '十', '百', '千', '亿', '十']

/** A whole number in Chinese numerals; nothing for what isn't a number. */
export function arabia_to_chinese(number: string | number): string | undefined {
  const text = String(number).replace(/[, ]/g, '')
  if (Number.isNaN(Number(text))) return undefined

  const [whole = ''] = text.split('.')
  if (whole.length > units.length) return ''

  const spelled = [...whole].map((digit, i) => {
    const place = whole.length - 1 - i
    const named = digit !== '0' || place === 4 || place >= 8
    return (digits[Number(digit)] ?? '') + (named ? units[place] : '')
  })
  return withoutIdleZeros(spelled.join('')).replace(/^一十/, '十').replace(/零$/, '')
}

function withoutIdleZeros(numeral: string): string {
  let text = numeral
  while (/零零|零亿|亿万|零万/.test(text)) {
    text = text
      .replace('零亿', '亿')
      .replace('亿万', '亿')
      .replace('零万', '万')
      .replace('零零', '零')
  }
  return text
}
