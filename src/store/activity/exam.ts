import { notBuilt } from '../notBuilt'
import type { Context } from '../types'

const state = { examStatus: 0, examPwdPopupVisible: false }
type State = typeof state

export const exam = {
  state,
  getters: { examPwdPopupVisible: (exam: State): boolean => exam.examPwdPopupVisible },
  mutations: {
    SET_EXAM_STATUS(exam: State, status: number) {
      exam.examStatus = status
    },
    SET_EXAMPWD_POPUP_VISIBLE(exam: State, visible: boolean) {
      exam.examPwdPopupVisible = visible
    },
  },
  actions: {
    before_exam(
      _context: Context<State>,
      _exam: { id: string; toBasic?: boolean; from?: 'qrcode' | 'train' },
    ): Promise<void> {
      return notBuilt()
    },
  },
}
