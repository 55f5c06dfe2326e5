const NAME = '[\\w:.@-]+'
const VALUE = `\\s*=\\s*[^\\s"'<>]+`
/** Without a value any other could be a word, as in "a<b and c>d". */
const BARE = 'nowrap|noshade|reversed|controls|compact|\\w+[:-][\\w:-]*'
/** What a filter leaves of an attribute whose value it refused. Only in markup: questions ask for "<font color>". */
const EMPTIED =
  'style|class|src|alt|title|v?align|width|height|border|(?:bg)?color|face|size|(?:col|row)span|cell(?:spacing|padding)|href|target|hidden|open|autoplay|muted|loop'
const many = (attribute: string) => `(?:\\s+(?:${attribute})(?=[\\s/>]))*`

function loneSign(bare: string): RegExp {
  /** A quoted value makes a tag, however the quotes go on: many are written wrong. */
  const rest = `${many(`${NAME}(?:${VALUE})?`)}\\s+${NAME}\\s*=\\s*["']|${many(`${bare}|${NAME}${VALUE}`)}\\s*/?>`
  return new RegExp(`<(?!/?[a-z][\\w-]*(?::[\\w-]+)?(?:${rest})|!(?:--|\\[|doctype)|\\?xml)`, 'gi')
}
const LONE = loneSign(BARE)
const LONE_IN_MARKUP = loneSign(`${BARE}|${EMPTIED}`)

const IS_MARKUP = /^\s*<(?:p|div|span|section)\b|<\//i
/** Where a back end has cut it after so many letters. */
const CUT_TAG = /<\/?[a-z][^<>]*$/i
/** As an option of a question about markup. */
const NOTHING_ELSE = /^\s*<(?!br\b)\w+(?:\s+[\w-]+)*\s*\/?>\s*$/i
/** Editors leave the others where nothing was written, or for a picture or a recording. */
const EMPTY_PAIR =
  /^\s*<(?!(?:p|div|span|section|br|img|video|audio|iframe|svg)\b)(\w+)\b[^<>]*><\/\1>\s*$/i

/** With what follows at once, if that is a tag. */
const BARE_TAG = /<\/?([a-z][\w-]*)\s*\/?>(?=(\s*<)?)/gi
const NEEDS_NO_END = /^(?:p|li|d[td]|t[rdh]|thead|tbody|br|hr|img|col|wbr)$/i
/** Where a text was cut, or its author forgot the end. */
const OFTEN_OPEN = /^(?:div|span|section|[bisu]|em|strong|font|su[bp]|iframe)$/i
const AROUND_TAGS = /^(?:[uo]l|table)$/i

/**
 * Texts come as markup, and plain from spreadsheets and some back ends: "x<y", "3 < 5" and "List<String>" are no tags,
 * but a filter takes them for some. Questions come whole, and ask for keys and tags: "<S>" and "<span>" are words there.
 */
export function withoutLoneSigns(text: string, isQuestion = false): string {
  if (NOTHING_ELSE.test(text) || (isQuestion && EMPTY_PAIR.test(text)))
    return text.replaceAll('<', '&lt;')
  const isMarkup = IS_MARKUP.test(text)
  let names: Set<string> | undefined
  const hasEnd = (name: string) => {
    names ??= new Set(text.toLowerCase().match(/<\/?[a-z][\w-]*/g))
    return names.has(`<${name}`) && names.has(`</${name}`)
  }
  const standsOpen = (name: string, isBeforeTag: boolean) => {
    if (isQuestion && !isMarkup) return /^w?br$/i.test(name)
    if (NEEDS_NO_END.test(name) || (isBeforeTag && AROUND_TAGS.test(name))) return true
    return !isQuestion && OFTEN_OPEN.test(name)
  }
  return (isMarkup && !isQuestion ? text.replace(CUT_TAG, '') : text)
    .replace(isMarkup ? LONE_IN_MARKUP : LONE, '&lt;')
    .replace(BARE_TAG, (tag, name: string, next?: string) =>
      standsOpen(name, Boolean(next)) || hasEnd(name.toLowerCase()) ? tag : `&lt;${tag.slice(1)}`,
    )
}
