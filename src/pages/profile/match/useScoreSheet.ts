/*
 * Loads a juror's questionnaire, keeps the answers as they are given, and hands them in or changes
 * what was handed in. `read` first asks for the record, whose status decides which sheet is
 * fetched and which action `post` sends later. The questions stay in `dimensions`, while the
 * answers lie apart in `form.answers`, by question id; `givenTo` joins the two anew at each call.
 * `submit` sends only when `isAnswered` holds for each question, and `theirs` puts stored answers
 * that differ into words.
 */
import { computed, nextTick, ref } from 'vue'
import { filterHTMLTag } from '@/commons/format/filters'
import { toast } from '@/commons/screen/feedback'
import { useKeptForm } from '@/components/form/useKeptForm'
import { type Said, placesBefore, saidBy, stillOffered } from '@/components/question/stillOffered'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import type { ScoreSheet, SheetOption, SheetQuestion, SheetRow } from '@/store/match/types'
import { type Id, listOf } from '@/store/records'
import { store } from '@/store/store'

export const SINGLE = 1
export const MULTIPLE = 2
export const TEXT = 5
export const MATRIX = 9
const HANDED_IN = 1
const APP = 1

export interface OpenRow extends SheetRow {
  showTab: boolean
}

export interface OpenQuestion extends Omit<SheetQuestion, 'subs'> {
  questionAttrs: SheetOption[]
  subs: OpenRow[]
}

/** What a juror has answered. */
export interface Given {
  /** The name of the chosen option; several are joined by commas, as questionnaires have them. */
  choose: string
  value: string
  /** The same for each row of a matrix. */
  rows: string[]
}
/** With what the question said. Answers that older versions of the client have kept lack it. */
type Answers = Record<string, Given & { said?: Said }>

export interface Dimension {
  id: Id
  name?: string | null
  questions: OpenQuestion[]
}

/**
 * Whole names are compared, not parts of the text: with '10,12' chosen, an option named 1 is not
 * chosen, though its name occurs in both.
 */
export const isChosen = (choose: string, { name }: SheetOption): boolean =>
  choose.split(',').includes(String(name))

/**
 * Opens the first row of a matrix and shuts the others. The rows are copied, so `showTab` is not
 * written into the sheet that came in.
 */
const openQuestion = (question: SheetQuestion): OpenQuestion => ({
  ...question,
  questionAttrs: listOf(question.questionAttrs),
  subs: listOf(question.subs).map((row, place) => ({ ...row, showTab: place === 0 })),
})

/**
 * Sorts the one `answer` of the store into the field for its type: 'A,C' for a MULTIPLE goes to
 * `choose`, and `value` stays empty. Missing answers become empty strings, by which `isAnswered`
 * knows them.
 */
const givenIn = ({ type, answer, subs }: OpenQuestion): Given => ({
  choose: type === SINGLE || type === MULTIPLE ? String(answer ?? '') : '',
  value: type === TEXT ? (answer ?? '') : '',
  rows: subs.map(({ choose }) => String(choose ?? '')),
})

/** The answer to a question as it stands now. */
function nowGiven({ questionAttrs, subs }: OpenQuestion, before?: Answers[string]): Given {
  const rows = subs.map(({ content }) => content)
  // For each row of today, the place it had when it was answered. Without a note of the earlier
  // rows the present ones are compared with themselves.
  const places = placesBefore(before?.said?.rows ?? rows, rows)
  const known = before?.said?.options
  const chosen = before?.choose ? before.choose.split(',') : []
  return {
    choose: stillOffered(chosen, questionAttrs, known)!.join(),
    value: before?.value ?? '',
    rows: subs.map(
      (row, place) => stillOffered(before?.rows[places[place]!], row.questionAttrs, known) ?? '',
    ),
  }
}

const questionsOf = <Q>({ dimensions }: { dimensions: { questions: Q[] }[] }): Q[] =>
  listOf(dimensions).flatMap(({ questions }) => listOf(questions))

/** The questionnaire by which a juror marks an entry. */
export function useScoreSheet(businessId: string, researchId: string) {
  const dimensions = ref<Dimension[]>([])
  const isShowScore = ref(false)
  const isRead = ref(false)
  const goBack = useGoBack()
  let record: { id: Id; status: number } | null | undefined
  let isFirst: boolean | undefined

  const isHandedIn = () => record?.status === HANDED_IN

  /** The record tells whether the sheet is new, whatever button led here. */
  async function read({ answers }: { answers?: Answers | null } = {}): Promise<{
    answers: Answers | null
  }> {
    const asked = { researchId, businessId, businessIds: '', clientType: APP }
    record = (await store.dispatch('submitFirst', asked)).researchRecord
    // Settled by the first read alone, so `submit` still reports a first marking when a later read
    // finds the sheet handed in.
    isFirst ??= !isHandedIn()
    // Nothing has been handed in that could be compared, and the questions are here already.
    if (!isHandedIn() && dimensions.value.length) return { answers: null }
    const sheet = await (isHandedIn()
      ? store.dispatch('editTableInfo', { id: record!.id })
      : store.dispatch('scoreTableInfo', { researchId }))
    // Questions on display are left alone by later reads, so the rows that are open stay open.
    if (!dimensions.value.length) show(sheet)
    if (!isHandedIn()) return { answers: null }
    // They are compared with those that wait here.
    const isOlder = Object.values(answers ?? {}).some(({ said }) => !said)
    // `said` is left out as soon as one kept answer lacks it, so that both sides have the same
    // shape when compared.
    const stored = questionsOf(sheet).map(openQuestion)
    return {
      answers: Object.fromEntries(
        stored.map((one) => [one.id, { ...givenIn(one), ...(!isOlder && { said: saidBy(one) }) }]),
      ),
    }
  }

  function show(sheet: ScoreSheet): void {
    // Set even for a sheet without questions: `statusLoad` tells by it an empty questionnaire from
    // one that never arrived.
    isRead.value = true
    isShowScore.value = Boolean(sheet.isShowScore)
    dimensions.value = listOf(sheet.dimensions).map((dimension) => ({
      ...dimension,
      questions: listOf(dimension.questions).map(openQuestion),
    }))
  }

  const { form, status, load, rivals, choose, isSending, send } = useKeptForm(
    'score-sheet',
    () => [researchId, businessId],
    { answers: null as Answers | null },
    { read },
  )

  /** Answers that were kept are of no use while their questions can't be read. */
  const statusLoad = computed(() => {
    if (status.value || dimensions.value.length) return status.value
    return isRead.value ? 'notDatas' : 'loadError'
  })
  const questions = () => questionsOf({ dimensions: dimensions.value })

  const givenTo = (question: OpenQuestion): Given =>
    nowGiven(question, form.answers?.[String(question.id)])

  /** The others are written down with it, in their order: so a sheet can be compared as a whole. */
  function give(changed: OpenQuestion, given: Given): void {
    // Replaces all entries at once. Each notes what its question says today, by which `nowGiven`
    // can later match rows and options that have changed.
    form.answers = Object.fromEntries(
      questions().map((one) => [
        one.id,
        { ...(one.id === changed.id ? given : givenTo(one)), said: saidBy(one) },
      ]),
    )
  }

  function isAnswered(question: OpenQuestion): boolean {
    const { choose, value, rows } = givenTo(question)
    // Only an explicit 0 makes a question optional; where `required` is missing, an answer is
    // needed.
    if (question.required === 0) return true
    if (question.type === TEXT) return value.trim() !== ''
    // A matrix with the answers 'A', '' and 'B' is still open, and `leadTo` would unfold its
    // second row.
    if (question.type === MATRIX) return rows.every((name) => name !== '')
    return question.questionAttrs.some((option) => isChosen(choose, option))
  }

  async function leadTo(question: OpenQuestion): Promise<void> {
    const row = question.subs[givenTo(question).rows.indexOf('')]
    if (row) row.showTab = true
    // The opened row must be on the page first, or the scrolling would go by the old layout.
    await nextTick()
    document
      .getElementById(`sheet-${question.id}`)
      ?.scrollIntoView({ behavior: 'smooth', block: 'start' })
  }

  /** Sent again after a lost answer, it replaces what may have arrived. */
  async function post(): Promise<void> {
    const answers = questions().map((question) => {
      const { choose, value, rows } = givenTo(question)
      const answer = question.type === TEXT ? value : choose
      return { questionId: question.id, answer, subs: rows }
    })
    const sheet = { researchId, businessId, answers: JSON.stringify(answers) }
    // `record` is that of the latest read, so a sheet found handed in meanwhile is edited under
    // its id instead of being submitted anew.
    await (isHandedIn()
      ? store.dispatch('scoreEditSubmit', { ...sheet, id: record!.id })
      : store.dispatch('scoreSubmit', sheet))
  }

  async function submit(): Promise<void> {
    const { cannotSubmit, markSuccess, modifiedMarkSuccess } = texts.matchStrings
    const open = questions().find((question) => !isAnswered(question))
    if (open) {
      void toast(cannotSubmit)
      return leadTo(open)
    }
    if (!(await send(post, texts.componentsStrings.commitCommentFailed))) return
    void toast(isFirst ? markSuccess : modifiedMarkSuccess)
    goBack()
  }

  /** What was handed in elsewhere and differs from here, in words. */
  const theirs = computed(() => {
    const { answers } = rivals.value
    if (!answers) return undefined
    const nameOf = (options: SheetOption[], chosen?: string) =>
      options
        .filter((option) => isChosen(chosen ?? '', option))
        .map(({ value }) => filterHTMLTag(value ?? ''))
        .join('，')
    return questions().flatMap((question) => {
      const stored = answers[String(question.id)]
      const other = nowGiven(question, stored)
      // Both sides have gone through `nowGiven`, which builds its fields in one order; only so can
      // their JSON texts be compared.
      if (!stored || JSON.stringify(other) === JSON.stringify(givenTo(question))) return []
      const rows = question.subs.map(
        ({ content, questionAttrs }, place) =>
          `${filterHTMLTag(content)} ${nameOf(questionAttrs, other.rows[place])}`,
      )
      const said = other.value || nameOf(question.questionAttrs, other.choose) || rows.join('，')
      return [{ id: question.id, content: filterHTMLTag(question.content), said }]
    })
  })

  return {
    dimensions,
    isShowScore,
    statusLoad,
    load,
    givenTo,
    give,
    theirs,
    choose,
    isSending,
    submit,
  }
}
