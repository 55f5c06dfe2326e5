/* How the text of a reply is read. */

/** Up to 15 digits, which a number holds exactly: "007" and longer ones are codes that people write. */
const FIGURE = /^-?(0|[1-9]\d{0,14})(\.\d+)?$/

const ENDINGS =
  /(^(is|has|need|allow)[A-Z]\w*|Count|Num|Total|Times?|[sS]core|[iI]ntegral|Hour|Rate|Rule|Limit|[sS]tatus|[tT]ype|[rR]equired)$/

/** Names that don't tell by their ending what they hold. */
const FIGURES = new Set(
  `allNumber anonymityMark applicantNeedAudit approvalStutas averSatisfaction banAll banned batch
  confirmResult continueStudyDay courseNumber credit cur currentSection dataRange dataSource display duration
  errorOptional estimateDuration experience haveClick hierarchy initSetting inventory joinNumber jurySys
  learnSequence max maxChoice min order publishClient questionNumber reportNumFinish requireAudience
  requireRegist result review satisfaction selectPercent sendToCenter source studyPerson subscription sureflag
  taskListLength visitors visits`.split(/\s+/),
)

/** Some back ends write codes and figures as texts. Ids, and what people have written, stay as they are. */
const asMeant = (name: string, value: unknown): unknown =>
  typeof value === 'string' && FIGURE.test(value) && (FIGURES.has(name) || ENDINGS.test(name))
    ? Number(value)
    : value

export function parsed(text: string): unknown {
  if (!text || text === 'null') return {}
  try {
    return JSON.parse(text, asMeant)
  } catch {
    return text
  }
}
