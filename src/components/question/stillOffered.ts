interface Option {
  /** Its place among the others, as a text. */
  name: string
  value?: string | null
}

/** What a question said when it was answered: organisers may take some away or move it, and add others. */
export interface Said {
  rows?: string[]
  options?: Option[]
}

export const saidBy = (question: {
  subs: { content: string; questionAttrs: Option[] }[]
  questionAttrs: Option[]
}): Said => ({
  rows: question.subs.map(({ content }) => content),
  options: (question.subs[0] ?? question).questionAttrs.map(({ name, value }) => ({ name, value })),
})

/** Where each of these texts stood before; -1 for a new one. */
export function placesBefore(before: string[], now: string[]): number[] {
  // Where a text stands twice, their order tells them apart.
  const keysOf = (all: string[]) =>
    all.map((text, place) => `${all.slice(0, place).filter((one) => one === text).length} ${text}`)
  const [known, keys] = [keysOf(before), keysOf(now)]
  const isMended = (place: number) => before.length === now.length && !keys.includes(known[place]!)
  return keys.map((key, place) => {
    const found = known.indexOf(key)
    return found < 0 && isMended(place) ? place : found
  })
}

/** What was chosen among the `known` options, as it is called now. The back end refuses what it no longer offers. */
export function stillOffered<T extends string | string[]>(
  chosen: T | undefined,
  options: Option[],
  known: Option[] = options,
): T | undefined {
  const textsOf = (all: Option[]) => all.map(({ value }) => value ?? '')
  const places = placesBefore(textsOf(known), textsOf(options))
  function nowCalled(one: string): string | undefined {
    const place = known.findIndex(({ name }) => String(name) === one)
    const option = place < 0 ? undefined : options[places.indexOf(place)]
    return option && String(option.name)
  }
  if (Array.isArray(chosen)) return chosen.flatMap((one) => nowCalled(one) ?? []) as string[] as T
  return chosen === undefined ? chosen : ((nowCalled(chosen) ?? '') as T)
}
