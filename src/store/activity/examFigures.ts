/** Back ends write some figures as texts. */
const FIGURES = new Set(
  (
    'status type score order questionNum totalScore isSubjective duration passScore passStatus sourceType ' +
    'showAnswerRule paperShowRule isShowAnswerImmed isAllowSwitch allowSwitchTimes ' +
    'isPermitViewCode currentTime endTime lastSubmitTime lastCacheTime'
  ).split(' '),
)
export const withFigures = <T>(reply: T): T =>
  JSON.parse(JSON.stringify(reply), (key, value: unknown) => {
    const isFigure = FIGURES.has(key) && typeof value === 'string' && /^-?[\d.]+$/.test(value)
    return isFigure ? Number(value) : value
  }) as T
