/*
 * Provides a function under openER that remembers which exam to show and from which sheet. The
 * caller draws ExamRecords, whose code is fetched only then, and hands its instance to the open
 * function kept in exam.
 */
import { type ComponentPublicInstance, defineAsyncComponent, provide, shallowRef } from 'vue'
import type { OpenedExam } from '@/components/exam/ExamRecords.vue'
import { type ExamSheet, openER } from '@/components/exam/openER'

type Sheet = ComponentPublicInstance & { open: (exam: OpenedExam) => void }

/** Lets the tabs' screens open the sheet with a member's attempts at an exam. */
export function useExamSheet() {
  const ExamRecords = defineAsyncComponent(() => import('@/components/exam/ExamRecords.vue'))
  const exam = shallowRef<{ sheet: ExamSheet; open: (sheet: unknown) => void }>()

  provide(openER, (opened, sheet) => {
    let isOpen = false
    const open = (instance: unknown) => {
      // Ignores a null instance and repeated calls, so each request opens its sheet once. A new
      // request brings its own isOpen.
      if (!instance || isOpen) return
      isOpen = true
      ;(instance as Sheet).open(opened)
    }
    exam.value = { sheet, open }
  })

  return { ExamRecords, exam }
}
