import { convertPinyin } from '@/commons/format/pinyin'

/** The letter under which somebody stands; "#" for a name that has none. */
export const checkConvertPinyin = (name: string | undefined): string => {
  const first = convertPinyin(name ?? '')
    .charAt(0)
    .toUpperCase()
  return /[A-Z]/.test(first) ? first : '#'
}

interface Named {
  member: { fullName?: string | undefined }
}

/** In the order of their names in pinyin, by letter. */
export function byInitial<T extends Named>(
  people: readonly T[],
): { letter: string; people: T[] }[] {
  const sorted = people
    .map((one) => ({
      one,
      letter: checkConvertPinyin(one.member.fullName),
      name: convertPinyin(one.member.fullName ?? '').toUpperCase(),
    }))
    .toSorted((a, b) => {
      if ((a.letter === '#') !== (b.letter === '#')) return a.letter === '#' ? 1 : -1
      return a.name < b.name ? -1 : Number(a.name > b.name)
    })
  const groups = new Map<string, T[]>()
  for (const { one, letter } of sorted) groups.set(letter, [...(groups.get(letter) ?? []), one])
  return [...groups].map(([letter, members]) => ({ letter, people: members }))
}
