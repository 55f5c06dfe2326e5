import { computed, onBeforeUnmount, ref, shallowRef } from 'vue'
import { useRouter } from 'vue-router'
import { messageBox, toastFailure } from '@/commons/screen/feedback'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import type { ResearchMode, ResearchPaper } from '@/store/activity/researchTypes'
import { latest } from '@/store/latest'
import { askForFinished } from '@/store/own/finished'
import { type Id, sameId } from '@/store/records'
import { store } from '@/store/store'
import { isAnswered } from './question'
import { type Place, type Sheet, fill, hasAnswers, sheetOf } from './sheet'
import { readStanding } from './standing'

const SECTION_KEY = '_dc_section_id'

export interface Asked {
  type: ResearchMode
  /** Of the questionnaire, or of a record to read. */
  id: string
  businessId: string
}

/** The questions of a questionnaire with the member's answers: one sheet, or one for each lecturer. */
export function useSheets({ type, id, businessId }: Asked) {
  const router = useRouter()
  const goBack = useGoBack()
  const isTran = type === 'tranDetail' || type === 'tranView'
  const isReading = type === 'answer' || type === 'tranView'
  const isPreview = !isReading && store.getters.gettersIsPreviewPage(id)

  const research = shallowRef<ResearchPaper>()
  const place = shallowRef<Place>({ researchId: id, businessId })
  const sheets = ref<Sheet[]>([])
  /** Position of the shown sheet. */
  const active = ref(0)
  const sheet = computed(() => sheets.value[active.value])
  const statusLoad = ref<LoadStatus>('loadingDetail')

  let isLeft = false
  onBeforeUnmount(() => (isLeft = true))

  async function load(): Promise<void> {
    const isLatest = latest(sheets)
    const isWanted = () => !isLeft && isLatest()
    statusLoad.value = 'loadingDetail'
    sheets.value = []
    try {
      const opened = await (isReading ? openRecord() : openQuestions(isWanted))
      if (!isWanted() || !opened) return
      sheets.value = opened
      active.value = isReading ? opened.findIndex(({ recordId }) => sameId(recordId, id)) : 0
      void show()
      startSection()
    } catch (failure) {
      if (!isWanted()) return
      statusLoad.value = statusAfter(failure)
      void toastFailure(failure)
    }
  }

  /** The course or subject that the questionnaire is answered for counts its section as begun. */
  function startSection(): void {
    const sectionId = sessionStorage.getItem(SECTION_KEY)
    if (!sectionId || isReading || isPreview) return
    // Opened by its address next time, another questionnaire belongs to no section.
    sessionStorage.removeItem(SECTION_KEY)
    void store.dispatch('startProgress', sectionId)
  }

  /** Nothing when the member is led elsewhere. */
  async function openQuestions(isWanted: () => boolean): Promise<Sheet[] | undefined> {
    if (isPreview) return [await sheetOf(place.value, undefined)]
    const standing = await readStanding(place.value, isTran)
    if (!isWanted()) return undefined
    for (const { readOnly, work } of standing.sheets) if (readOnly) void work.forget()
    const [first, second] = standing.sheets
    if (first!.readOnly && !second) {
      const params = { type: isTran ? 'tranView' : 'answer', id: first!.recordId!, businessId }
      await router.replace({ name: 'activity-research', params })
      return undefined
    }
    if (!standing.refusal) return standing.sheets
    // What was written stays in sight; the time may still be extended.
    const isBegun = hasAnswers(first!)
    void refuse(standing.refusal, isBegun)
    return isBegun ? standing.sheets : undefined
  }

  async function refuse(message: string, isBegun: boolean): Promise<void> {
    statusLoad.value = 'notDatas-notText'
    const answer = await messageBox({ title: texts.activityStrings.exam.point, message })
    if (answer === 'confirm' && !isBegun) goBack()
  }

  async function openRecord(): Promise<Sheet[]> {
    const paper = await readPaper(type, id)
    const researchId = paper.researchQuestionaryId
    if (researchId) place.value = { researchId: String(researchId), businessId }
    // Of several lecturers, some may still wait for an opinion.
    const isShared = researchId && !isTran && businessId !== '0'
    // What was submitted is shown also without them.
    const standing = isShared && (await readStanding(place.value, false).catch(() => undefined))
    const all = standing ? standing.sheets : []
    const own = all.find(({ recordId }) => sameId(recordId, id))
    const shown = own ?? (await sheetOf(place.value, { id, status: 1 }))
    fill(shown, paper)
    // What was just handed in may not be in it yet.
    if (!shown.chache.some(isAnswered)) askForFinished([{ id: place.value.researchId }], load)
    return own ? all : [shown]
  }

  async function readPaper(wanted: ResearchMode, of: Id): Promise<ResearchPaper> {
    const paper = await store.dispatch('getResearchPaperAction', {
      type: wanted,
      id: of,
      businessId,
    })
    research.value = paper
    return paper
  }

  /** Brings the questions of the shown sheet; a late answer can't reach another one. */
  async function show(): Promise<void> {
    const wanted = sheet.value
    if (!wanted || wanted.chache.length) return
    wanted.status = 'loadingDetail'
    try {
      if (wanted.readOnly) return fill(wanted, await readPaper('answer', wanted.recordId!))
      const paper = await readPaper(isTran ? 'tranDetail' : 'detail', place.value.researchId)
      for (const open of sheets.value) if (!open.readOnly && !open.chache.length) fill(open, paper)
    } catch (failure) {
      wanted.status = statusAfter(failure)
      if (!isLeft) void toastFailure(failure)
    }
  }

  function getPaperByLecturerId(lecturerId: Id): void {
    active.value = sheets.value.findIndex((one) => sameId(one.lecturerId, lecturerId))
    void show()
  }

  return {
    isTran,
    isPreview,
    research,
    place,
    sheets,
    sheet,
    statusLoad,
    load,
    show,
    getPaperByLecturerId,
    hasLeft: () => isLeft,
  }
}
