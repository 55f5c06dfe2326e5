import api from '@/api/activity'
import { type BoxAnswer, messageBox } from '@/commons/screen/feedback'
import { leaveScreen } from '@/commons/screen/stepBack'
import { sayFailure } from '@/commons/screen/sayFailure'
import { HttpFailure } from '@/commons/network/http'
import { type Way, screenCanAskAgain } from '@/commons/links/screenCanAskAgain'
import { rootVm } from '@/commons/session/setVm'
import { loadTexts, texts } from '@/i18n'
import { answered } from '../answered'
import { askAmongMany } from '../askAmongMany'
import { latest } from '../latest'
import { masked } from '../masked'
import type { Id } from '../records'
import { staying } from '../staying'
import type { Context } from '../types'
import type { ResearchState } from './research'
import { type Gates, businessRefusalOf, refusalOf } from './researchRefusal'
import { type ResearchRecord, isSubmitted, ownerOf } from './researchTypes'

type ResearchContext = Context<ResearchState>

export interface ResearchEntryRequest extends Gates, Way {
  id: Id
  /** The class, class activity or course that it belongs to; 0 or nothing where it stands by itself. */
  businessId?: Id | null | undefined
  /** Only to look at the questions. */
  preview?: boolean
  /** Where a link led here: the screens that ask about times and classes were not passed. */
  pushFrom?: string
  end?: number | undefined
  /** The answering screen gets it as it is. */
  index?: number
  /** The section of a course that it is answered for. */
  sectionId?: Id
}

type IsWanted = () => boolean

const SECTION_KEY = '_dc_section_id'

/**
 * Asks the back end before the member goes in. Whoever has gone on meanwhile, perhaps into an exam, stays
 * there, and of several entries only the last one counts.
 */
async function enter(
  context: ResearchContext,
  ask: (isWanted: IsWanted) => Promise<void>,
  way: Way = {},
): Promise<void> {
  const isLatest = latest('research entry')
  const isHere = staying()
  const isWanted = () => isLatest() && isHere()
  try {
    await masked(context, async () => {
      await loadTexts().catch(() => Promise.reject(new HttpFailure(0)))
      await ask(isWanted)
    })
  } catch (failure) {
    if (!isWanted()) return
    if (screenCanAskAgain(failure, way)) throw failure
    await sayFailure(failure)
  }
}

interface AccessRequest extends Way {
  researchQuestionaryId: Id
  /** The item of a subject that it is answered for. */
  sectionId?: Id
}

/** Opens a questionnaire's own screen. */
export const research_activity_access = (
  context: ResearchContext,
  { researchQuestionaryId, sectionId, ...way }: AccessRequest,
): Promise<void> =>
  enter(
    context,
    async (isWanted) => {
      const id = encodeURIComponent(researchQuestionaryId)
      const url = `${api.res.researchActivityAccess}?researchQuestionaryId=${id}`
      const access = await answered(askAmongMany<ResearchRecord>(url, {}))
      if (!isWanted()) return
      context.commit('SET_RESEARCH_STATUS', access)
      const params = { id: researchQuestionaryId, businessId: 0 }
      const state = { sectionId: sectionId && String(sectionId) }
      await rootVm.$router.push({ name: 'activity-research-main', params, state })
    },
    way,
  )

/** The way into answering a questionnaire, or to the answers that were given. */
export const before_research = (
  { dispatch }: ResearchContext,
  request: ResearchEntryRequest,
): Promise<void> => dispatch('gotoResearch', request)

export async function gotoResearch(
  context: ResearchContext,
  request: ResearchEntryRequest,
): Promise<void> {
  const { id, preview = false, sectionId, businessId } = request
  context.commit('SET_IS_PREVIEW_PAGE', { id, preview })
  context.commit('SET_RESEARCH_DATA', {})
  if (sectionId) sessionStorage.setItem(SECTION_KEY, String(sectionId))
  else sessionStorage.removeItem(SECTION_KEY)
  await enter(
    context,
    (isWanted) =>
      ownerOf(businessId) === '0'
        ? enterAlone(context, request, isWanted)
        : enterBusiness(context, request, isWanted),
    request,
  )
}

async function enterAlone(
  { dispatch }: ResearchContext,
  { id, index }: ResearchEntryRequest,
  isWanted: IsWanted,
): Promise<void> {
  const record = await dispatch('getResearchRecordAction', id)
  if (!isWanted()) return
  const refusal = refusalOf(record)
  if (!refusal) {
    return open(record, record.researchQuestionaryId, 0, { resType: 2, index })
  }
  void tell(refusal).then((answer) => {
    if (answer === 'confirm' && !record.id) leaveOwnScreen()
  })
}

async function enterBusiness(
  { dispatch }: ResearchContext,
  request: ResearchEntryRequest,
  isWanted: IsWanted,
): Promise<void> {
  const refusal = 'pushFrom' in request ? undefined : businessRefusalOf(request)
  if (refusal) return void tell(refusal)
  const { id, index } = request
  const businessId = request.businessId!
  const research = await dispatch('getBusinessResearchAction', { id, businessId })
  if (!isWanted()) return
  const [first] = research.batch === 1 ? (research.researchRecords ?? []) : []
  const record = first ?? research.researchRecord
  await open(record, research.id, businessId, { resType: research.type, index })
}

/** The route's path has no place for what is `more`: it stays with the step in the history. */
async function open(
  record: ResearchRecord | null | undefined,
  researchId: Id,
  businessId: Id,
  more: { resType: number | undefined; index: number | undefined },
): Promise<void> {
  const [type, id] = isSubmitted(record) ? ['answer', record!.id!] : ['detail', researchId]
  const params = { type, id, businessId }
  await rootVm.$router.push({ name: 'activity-research', params, state: more })
}

function tell(message: string): Promise<BoxAnswer> {
  return messageBox({ title: texts.activityStrings.exam.point, message })
}

/** A refusal elsewhere must not lead the member out of what they are doing. */
function leaveOwnScreen(): void {
  const { name } = rootVm.$router.currentRoute.value
  if (name === 'activity-research-main' || name === 'activity-research') leaveScreen()
}

/** Shows the notice of a survey of the training classes before it opens. */
export async function before_tranResearch(
  context: ResearchContext,
  { id, businessId }: { id: Id; businessId: Id },
): Promise<void> {
  context.commit('SET_IS_PREVIEW_PAGE', { id, preview: false })
  await enter(context, async (isWanted) => {
    const survey = await context.dispatch('getTranResearchAction', id)
    if (!isWanted()) return
    const { exam, res } = texts.activityStrings
    const box = {
      title: exam.point,
      message: survey.researchQuestionary?.questionaryDetail ?? '',
      html: true,
      confirm: survey.status ? exam.vinfo : res.startRes,
      closesOutside: true,
    }
    const params = survey.status
      ? { type: 'tranView', id: survey.id!, businessId }
      : { type: 'tranDetail', id, businessId }
    void messageBox(box).then((answer) => {
      if (answer === 'confirm') void rootVm.$router.push({ name: 'activity-research', params })
    })
  })
}
