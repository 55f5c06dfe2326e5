import type { InjectionKey } from 'vue'
import type { OpenedExam } from './ExamRecords.vue'

/** What the sheet with the attempts at an exam says of it. */
export interface ExamSheet {
  examName?: string
  userPassStatus?: number
}

/** Opens the home frame's sheet, for the screens of its tabs. */
export const openER: InjectionKey<(exam: OpenedExam, sheet: ExamSheet) => void> = Symbol('openER')
