/** What a form says that can't be sent yet: the text of the first thing that is wrong, if any is. */
export const firstMistake = (checks: [isWrong: unknown, text: string][]): string =>
  checks.find(([isWrong]) => isWrong)?.[1] ?? ''
