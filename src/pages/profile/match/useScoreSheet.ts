import { nextTick, ref } from 'vue'
import { type Work, openWork } from '@/commons/keeping/work'
import { SessionOver } from '@/commons/network/http'
import { toast } from '@/commons/screen/feedback'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { useSending } from '@/components/form/useSending'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import type { ScoreSheet, SheetOption, SheetQuestion, SheetRow } from '@/store/match/types'
import { type Id, listOf } from '@/store/records'
import { store } from '@/store/store'

export const SINGLE = 1
export const TEXT = 5
export const MATRIX = 9
const HANDED_IN = 1
const APP = 1

export interface OpenRow extends SheetRow {
  showTab: boolean
}

export interface OpenQuestion extends Omit<SheetQuestion, 'subs'> {
  questionAttrs: SheetOption[]
  /** The name of the chosen option. */
  choose: string
  value: string
  subs: OpenRow[]
}

interface Given {
  choose: string
  value: string
  rows: (string | null)[]
}

type Kept = { [answer: `answer ${string}`]: Given }

export interface Dimension {
  id: Id
  name?: string | null
  questions: OpenQuestion[]
}

const partOf = ({ id }: { id: Id }) => `answer ${id}` as const
const givenOf = ({ choose, value, subs }: OpenQuestion): Given => ({
  choose,
  value,
  rows: subs.map((row) => row.choose ?? null),
})

/** What was written here and not handed in stands over what the back end has. */
function openQuestion(question: SheetQuestion, kept: Given | undefined): OpenQuestion {
  const answer = question.answer ?? ''
  return {
    ...question,
    questionAttrs: listOf(question.questionAttrs),
    choose: kept?.choose ?? (question.type === SINGLE ? answer : ''),
    value: kept?.value ?? (question.type === TEXT ? answer : ''),
    subs: listOf(question.subs).map((row, place) => ({
      ...row,
      choose: kept?.rows[place] ?? row.choose ?? null,
      showTab: place === 0,
    })),
  }
}

const isAnswered = ({ type, required, choose, value, subs, questionAttrs }: OpenQuestion) => {
  if (required === 0) return true
  if (type === TEXT) return value.trim() !== ''
  if (type === MATRIX) return subs.every((row) => row.choose != null)
  return questionAttrs.some(({ name }) => name === choose)
}

/** The questionnaire by which a juror marks a works. */
export function useScoreSheet(businessId: string, researchId: string) {
  const dimensions = ref<Dimension[]>([])
  const isShowScore = ref(false)
  const statusLoad = ref<LoadStatus | ''>('loadingDetail')
  const { isSending, send } = useSending()
  const goBack = useGoBack()
  let isFirst = true
  let work: Work<Kept> | undefined

  async function readRecord() {
    const asked = { researchId, businessId, businessIds: '', clientType: APP }
    return (await store.dispatch('submitFirst', asked)).researchRecord
  }

  /** The record tells whether the sheet is new, whatever button led here. */
  async function readSheet(): Promise<ScoreSheet> {
    const record = await readRecord()
    isFirst = record?.status !== HANDED_IN
    return isFirst
      ? store.dispatch('scoreTableInfo', { researchId })
      : store.dispatch('editTableInfo', { id: record!.id })
  }

  async function load(): Promise<void> {
    statusLoad.value = 'loadingDetail'
    try {
      const [sheet, opened] = await Promise.all([
        readSheet(),
        openWork<Kept>('score-sheet', researchId, businessId),
      ])
      work = opened
      isShowScore.value = Boolean(sheet.isShowScore)
      dimensions.value = listOf(sheet.dimensions).map((dimension) => ({
        ...dimension,
        questions: listOf(dimension.questions).map((question) =>
          openQuestion(question, opened.parts[partOf(question)]),
        ),
      }))
      statusLoad.value = dimensions.value.length ? '' : 'notDatas'
    } catch (failure) {
      if (!(failure instanceof SessionOver)) statusLoad.value = statusAfter(failure)
    }
  }
  void load()

  const keep = (question: OpenQuestion) => void work?.put(partOf(question), givenOf(question))

  const questions = () => dimensions.value.flatMap((dimension) => dimension.questions)

  async function leadTo(question: OpenQuestion): Promise<void> {
    const row = question.subs.find(({ choose }) => choose == null)
    if (row) row.showTab = true
    await nextTick()
    document
      .getElementById(`sheet-${question.id}`)
      ?.scrollIntoView({ behavior: 'smooth', block: 'start' })
  }

  /** Sent again after a lost answer, it replaces what may have arrived. */
  async function post(): Promise<void> {
    const answers = questions().map((question) => ({
      questionId: question.id,
      answer: question.type === TEXT ? question.value : question.choose,
      subs: question.subs.map(({ choose }) => choose),
    }))
    const record = await readRecord()
    const form = { researchId, businessId, answers: JSON.stringify(answers) }
    await (record?.status === HANDED_IN
      ? store.dispatch('scoreEditSubmit', { ...form, id: record.id })
      : store.dispatch('scoreSubmit', form))
  }

  async function submit(): Promise<void> {
    const { cannotSubmit, markSuccess, modifiedMarkSuccess } = texts.matchStrings
    const open = questions().find((question) => !isAnswered(question))
    if (open) {
      void toast(cannotSubmit)
      return leadTo(open)
    }
    if (!(await send(post, texts.componentsStrings.commitCommentFailed))) return
    void work?.forget()
    void toast(isFirst ? markSuccess : modifiedMarkSuccess)
    goBack()
  }

  return { dimensions, isShowScore, statusLoad, load, keep, isSending, submit }
}
