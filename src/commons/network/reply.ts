/* How the text of a reply is read. */

/** Up to 15 digits, which a number holds exactly: "007" and longer ones are codes that people write. */
const FIGURE = /^-?(0|[1-9]\d{0,14})(\.\d+)?$/

const ENDINGS =
  /(^(is|has|need|allow)[A-Z]\w*|Count|Num|Total|Times?|[sS]core|[iI]ntegral|Hour|Rate|Rule|Limit|[sS]tatus|[tT]ype|[rR]equired)$/

/** Names that don't tell by their ending what they hold. */
const FIGURES = new Set(
  `allNumber anonymityMark applicantNeedAudit approvalStutas averSatisfaction banAll banned batch
  confirmResult continueStudyDay courseNumber credit cur currentSection dataRange dataSource display duration
  errorOptional estimateDuration experience expired haveClick hierarchy initSetting inventory joinNumber jurySys
  learnSequence max maxChoice min order publishClient questionNumber reportNumFinish requireAudience
  requireRegist result review satisfaction selectPercent sendToCenter source studyPerson subscription sureflag
  taskListLength visitors visits`.split(/\s+/),
)

/** An empty text is no figure: the field goes. */
const WORDS = new Map<string, boolean | undefined>([
  ['', undefined],
  ['true', true],
  ['false', false],
])

/** One letter under thousands of marks takes a browser seconds to draw. */
const PILE = /(\p{M}{16})\p{M}+/gu
const LONG = 1000

/** Some back ends write codes and figures as texts. Ids, and what people have written, stay as they are. */
function asMeant(name: string, value: unknown): unknown {
  if (typeof value !== 'string') return value
  if (value.length > LONG) return value.replace(PILE, '$1')
  const isWord = WORDS.has(value)
  if (!isWord && !FIGURE.test(value)) return value
  if (!FIGURES.has(name) && !ENDINGS.test(name)) return value
  return isWord ? WORDS.get(value) : Number(value)
}

export function parsed(text: string): unknown {
  if (!text || text === 'null') return {}
  try {
    return JSON.parse(text, asMeant)
  } catch {
    return text
  }
}
