export interface Option {
  id: string
  name: string
  /** "0" marks a right option; of a sorting question, its place in the right order. */
  type: string
  value: string
}

export interface Question {
  id: string
  /** 1 single choice, 2 multiple choice, 3 true or false, 4 blanks, 5 essay, 6 reading, 8 sorting. */
  type: 1 | 2 | 3 | 4 | 5 | 6 | 8
  /** In hundredths. */
  score: number
  content: string
  parsing: string
  questionAttrCopys: Option[]
  subs: Question[]
}

type Draft = Omit<Question, 'id' | 'subs'> & { subs?: Draft[] }

const options = (values: string[], typeOf: (place: number) => string) =>
  values.map((value, place) => ({ id: '', name: String(place), type: typeOf(place), value }))

const draft = (
  type: Question['type'],
  points: number,
  content: string,
  questionAttrCopys: Option[],
  parsing = '',
): Draft => ({ type, score: points * 100, content, parsing, questionAttrCopys })

/** `right` names the right options, as in "AC". */
export const choice = (
  points: number,
  content: string,
  right: string,
  values: string[],
  parsing?: string,
) =>
  draft(
    right.length > 1 ? 2 : 1,
    points,
    content,
    options(values, (place) => (right.includes('ABCDEFGH'[place]!) ? '0' : '1')),
    parsing,
  )

export const judgement = (points: number, content: string, isTrue: boolean, parsing?: string) =>
  draft(
    3,
    points,
    content,
    options([isTrue ? '1' : '0'], () => '0'),
    parsing,
  )

/** Each "____" in the content is a blank. */
export const blanks = (points: number, content: string, reference: string) =>
  draft(
    4,
    points,
    content,
    options([reference], () => '0'),
  )

export const essay = (points: number, content: string, reference: string, parsing?: string) =>
  draft(
    5,
    points,
    content,
    options([reference], () => '0'),
    parsing,
  )

/** `right` is the right order, as in "CAB". */
export const sorting = (points: number, content: string, right: string, values: string[]) =>
  draft(
    8,
    points,
    content,
    options(values, (place) => String(right.indexOf('ABCDEFGH'[place]!))),
  )

export const reading = (content: string, subs: Draft[]): Draft => ({
  ...draft(6, 0, content, []),
  score: subs.reduce((sum, { score }) => sum + score, 0),
  subs,
})

export const numbered = (drafts: Draft[], prefix: string): Question[] =>
  drafts.map((one, place) => {
    const id = `${prefix}-${place + 1}`
    return {
      ...one,
      id,
      questionAttrCopys: one.questionAttrCopys.map((option) => ({
        ...option,
        id: `${id}-${option.name}`,
      })),
      subs: numbered(one.subs ?? [], id),
    }
  })
