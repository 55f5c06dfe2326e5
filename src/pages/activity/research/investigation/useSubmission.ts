import { nextTick, ref } from 'vue'
import { useRouter } from 'vue-router'
import { messageBox, toast } from '@/commons/screen/feedback'
import { moveFocus } from '@/commons/screen/moveFocus'
import { type HttpFailure, isNotNow, isUnclear, LateAnswer } from '@/commons/network/http'
import { bringToMiddle } from '@/components/question/inMiddle'
import { useSending } from '@/components/form/useSending'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import { leadTo } from '@/start/steady'
import type { SubmissionKind } from '@/store/activity/researchActions'
import { settled } from '@/store/settled'
import { store } from '@/store/store'
import { type Question, isAnswered, isRequired, mistakeOf, wireOf } from './question'
import { type Sheet, keepSent } from './sheet'
import { readStanding } from './standing'
import type { useSheets } from './useSheets'

const SURVEY = 2

/** Whether the server may have the answers although it didn't say so. */
const mayBeThere = (failure: HttpFailure) =>
  failure instanceof LateAnswer || isUnclear(failure) || isNotNow(failure)

/** Hands the answers in: nothing is lost on the way, and nothing counts twice. */
export function useSubmission(paper: ReturnType<typeof useSheets>) {
  const { isTran, research, place, sheets, load, getPaperByLecturerId, hasLeft } = paper
  const router = useRouter()
  const { resType } = router.options.history.state
  const goBack = useGoBack()
  const { isSending, send } = useSending()
  const isDone = ref(false)

  const openSheets = () => sheets.value.filter(({ readOnly }) => !readOnly)

  /** Says what is missing and leads there. */
  function isComplete(): boolean {
    for (const sheet of openSheets()) {
      for (const question of sheet.chache) {
        const mistake = mistakeOf(question, isTran)
        if (!mistake) continue
        void toast(messageFor(mistake), 3000)
        void showMissing(sheet, question)
        return false
      }
    }
    return true
  }

  function messageFor(mistake: string): string {
    const { researchRequired, batchReqiTips } = texts.activityStrings.res
    if (sheets.value.length < 2 || mistake !== researchRequired) return mistake
    const missing = openSheets()
      .flatMap(({ chache }) => chache)
      .filter((question) => isRequired(question, isTran) && !isAnswered(question))
    return batchReqiTips.replace('{0}', String(missing.length))
  }

  async function showMissing(sheet: Sheet, question: Question): Promise<void> {
    getPaperByLecturerId(sheet.lecturerId)
    sheet.active = question.tabId
    const missing = question.subs.findIndex(({ choose }) => !choose)
    if (missing >= 0) question.subs[missing]!.showTab = true
    await nextTick()
    const box = document.getElementById(`dbox-${question.id}`)
    // Of a long matrix, all that is in sight at its head may be answered.
    const row = box?.querySelectorAll('.matrix-row')[missing]
    const page = box?.closest('[data-id]')
    // The strip of pages must not be scrolled sideways.
    if (page) page.scrollTop = 0
    if (page && row) bringToMiddle(page, row)
    else if (!page && row) leadTo(row, 'center')
    else if (!page && box) leadTo(box)
    const card = box?.querySelector('article')
    if (card) moveFocus(card)
  }

  async function submitForm(): Promise<void> {
    if (isSending.value || !isComplete()) return
    let refusal: HttpFailure | undefined
    let isFound = false
    const find = async () => (isFound = (await stored()) === sheets.value.length)
    const own = openSheets()
    const isSent = await send(async () => {
      // An answer got lost before: the server may have them all.
      if (own.some((sheet) => sheet.isSent) && (await find())) return
      mark(own, true)
      try {
        await settled(
          () => store.dispatch('submitDataResearchAction', submission(own)),
          // After a refusal they may be those of another device.
          async (failure) => isUnclear(failure) && (await find()),
        )
      } catch (failure) {
        mark(own, mayBeThere(failure as HttpFailure))
        refusal = failure as HttpFailure
        throw failure
      }
    }, texts.componentsStrings.commitCommentFailed)
    const isEarlier = isFound && own.some((sheet) => sheet.isSent === 'earlier')
    if (isSent) return isEarlier ? showStored() : finish()
    if (!refusal || mayBeThere(refusal) || hasLeft()) return
    // Handed in on another device meanwhile: what was given there is shown.
    const known = sheets.value.length - openSheets().length
    if ((await stored().catch(() => known)) > known && !hasLeft()) await load()
  }

  function mark(own: Sheet[], isSent: boolean): void {
    for (const sheet of own) keepSent(sheet, isSent && (sheet.isSent || isSent))
  }

  /** It may be an earlier try that has arrived, and the server takes no other one. */
  async function showStored(): Promise<void> {
    const { earlierStored: message, yesBtn: confirm } = texts.activityStrings.res
    if (hasLeft()) return toast(message, 3000)
    await messageBox({ message, confirm })
    if (!hasLeft()) await load()
  }

  /** How many of the sheets the server has. */
  async function stored(): Promise<number> {
    const standing = await readStanding(place.value, isTran)
    return standing.sheets.filter(({ readOnly }) => readOnly).length
  }

  function submission(own: Sheet[]): { api: SubmissionKind; data: Record<string, unknown> } {
    const answersOf = ({ chache }: Sheet) => chache.map((question) => wireOf(question, isTran))
    if (!own[0]!.lecturerId) {
      const data = { ...place.value, answers: JSON.stringify(answersOf(own[0]!)) }
      return { api: isTran ? 'researchSubmit' : 'submit', data }
    }
    const records = own.map((sheet) => ({
      id: sheet.recordId,
      lecturerId: sheet.lecturerId,
      answers: answersOf(sheet),
    }))
    return { api: 'batchSubmit', data: { ...place.value, records: JSON.stringify(records) } }
  }

  async function finish(): Promise<void> {
    isDone.value = true
    for (const { work } of openSheets()) void work.forget()
    const isAlone = place.value.businessId === '0' && !isTran
    if (isAlone) store.commit('SET_ANSWERED_RESEARCH', place.value.researchId)
    if (hasLeft()) return toast(thanksAlone(), 3000)
    const hasResults = isAlone && Boolean(research.value?.permitViewCount)
    const answer = await thank(hasResults)
    // Back has closed the box: what can't be changed any more is shown as it was submitted.
    if (answer === 'closed') return hasLeft() ? undefined : load()
    const id = sheets.value[0]?.recordId
    if (answer !== 'confirm' || !hasResults || !id) return goBack()
    const params = { type: 'answer', id, businessId: 0 }
    await router.replace({ name: 'activity-research', params })
  }

  function thanks(): string {
    const { sbmitMsg, sbmitPgMsg } = texts.activityStrings.res
    const isSurvey = isTran || place.value.businessId === '0' || Number(resType) === SURVEY
    return isSurvey ? sbmitMsg : sbmitPgMsg
  }
  /** One language asks in the same breath whether to look at the results. */
  const thanksAlone = () => thanks().replace(/[^.]+\?$/, '')

  function thank(hasResults: boolean) {
    const { vRes, yesBtn: confirm, noBtn: cancel } = texts.activityStrings.res
    return hasResults
      ? messageBox({ message: thanks() + vRes, confirm, cancel })
      : messageBox({ message: thanksAlone(), confirm })
  }

  return { isSending, isDone, submitForm }
}
