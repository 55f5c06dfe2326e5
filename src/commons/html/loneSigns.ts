const NAME = '[\\w:.@-]+'
const VALUE = `\\s*=\\s*[^\\s"'<>]+`
/** Without a value any other could be a word, as in "a<b and c>d". */
const BARE = '(?:nowrap|noshade|reversed|controls|compact|\\w+[:-][\\w:-]*)'
const many = (attribute: string) => `(?:\\s+(?:${attribute})(?=[\\s/>]))*`

/** A quoted value makes a tag, however the quotes go on: many are written wrong. */
const REST = `${many(`${NAME}(?:${VALUE})?`)}\\s+${NAME}\\s*=\\s*["']|${many(`${BARE}|${NAME}${VALUE}`)}\\s*/?>`
const LONE = new RegExp(
  `<(?!/?[a-z][\\w-]*(?::[\\w-]+)?(?:${REST})|!(?:--|\\[|doctype)|\\?xml)`,
  'gi',
)

const BARE_TAG = /<\/?([a-z][\w-]*)\s*\/?>/gi
const OFTEN_OPEN =
  /^(?:p|li|d[td]|t[rdh]|thead|tbody|br|hr|img|col|wbr|div|span|section|[bisu]|em|strong|font|su[bp]|iframe)$/i
/** As an option of a question about markup. */
const NOTHING_ELSE = /^\s*<(?!br\b)(\w+\s*\/?>\s*)$/i

const IS_MARKUP = /^\s*<(?:p|div|span|section)\b|<\//i
/** Where a back end has cut it after so many letters. */
const CUT_TAG = /<\/?[a-z][^<>]*$/i

/**
 * Texts come as markup, and plain from spreadsheets and some back ends: "x<y", "3 < 5" and "List<String>" are no tags,
 * but a filter takes them for some.
 */
export function withoutLoneSigns(text: string): string {
  let names: Set<string> | undefined
  const hasEnd = (name: string) => {
    names ??= new Set(text.toLowerCase().match(/<\/?[a-z][\w-]*/g))
    return names.has(`<${name}`) && names.has(`</${name}`)
  }
  return (IS_MARKUP.test(text) ? text.replace(CUT_TAG, '') : text)
    .replace(NOTHING_ELSE, '&lt;$1')
    .replace(LONE, '&lt;')
    .replace(BARE_TAG, (tag, name: string) =>
      OFTEN_OPEN.test(name) || hasEnd(name.toLowerCase()) ? tag : `&lt;${tag.slice(1)}`,
    )
}
