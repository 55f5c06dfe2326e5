import { mirrorSoon } from '@/commons/storage/mirror'
import { keep } from '@/platform/storage'
import { lazily } from '../lazily'
import type { Id } from '../records'
import { sets } from '../sets'
import type { ResearchBatchData, ResearchRecord } from './researchTypes'

const PREVIEW_KEY = 'store.state.research.sIsPreviewPage'
const PREVIEWED_KEY = 'store.state.research.previewedResearch'

const state = {
  /** What the back end said when the member opened a questionnaire last. */
  sResearchStatus: null as ResearchRecord | null,
  sResearchData: {} as Partial<ResearchBatchData>,
  sIsPreviewPage: localStorage.getItem(PREVIEW_KEY) === 'true',
  /** The questionnaire that the preview flag speaks of. */
  previewedResearch: localStorage.getItem(PREVIEWED_KEY) ?? '',
  /** The questionnaire that was submitted last, until its own screen has seen it. */
  answeredResearch: '' as Id,
}
export type ResearchState = typeof state

const set = sets<ResearchState>()

export const research = {
  state,

  getters: {
    gettersResearchData: ({ sResearchData }: ResearchState): Partial<ResearchBatchData> =>
      sResearchData,
    /** Whether that questionnaire is only looked at: nothing of it is kept or sent. */
    gettersIsPreviewPage:
      (research: ResearchState): ((id: Id) => boolean) =>
      (id) =>
        research.sIsPreviewPage && research.previewedResearch === String(id),
  },

  mutations: {
    /** The list of a member's exams shares this name, with a text or a number as its filter. */
    SET_RESEARCH_STATUS(research: ResearchState, access: ResearchRecord | string | number) {
      if (typeof access === 'object') research.sResearchStatus = access
    },
    SET_RESEARCH_DATA: set('sResearchData'),
    SET_IS_PREVIEW_PAGE(research: ResearchState, { id, preview }: { id: Id; preview: boolean }) {
      research.sIsPreviewPage = preview
      research.previewedResearch = String(id)
      keep(PREVIEW_KEY, String(preview))
      keep(PREVIEWED_KEY, research.previewedResearch)
      mirrorSoon()
    },
    SET_ANSWERED_RESEARCH: set('answeredResearch'),
  },

  actions: {
    ...lazily(() => import('./researchEntry'), {
      research_activity_access: 0,
      before_research: 0,
      gotoResearch: 0,
      before_tranResearch: 0,
    }),
    ...lazily(() => import('./researchActions'), {
      getResearchAction: 0,
      getStartingResearch: 0,
      getResearchTagsAction: 0,
      researchAfterAnswerAction: 0,
      getResearchStatusAction: 0,
      getResearchListAction: 0,
      submitDataResearchAction: 0,
      getResearchRecordAction: 0,
      getBusinessResearchAction: 0,
      getTranResearchAction: 0,
      getResearchPaperAction: 0,
    }),
  },
}
