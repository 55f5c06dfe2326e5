/*
 * Turns a comma-separated list of exam ids into short records, in the order asked. An exam with a
 * plan also carries the member's own result, taken from the standing kept under "member exam".
 */
import * as catalogue from '../company/catalogue'
import type { Ask } from '../kernel/kernel'

/** Exams as lists, courses and subjects name them, with the member's own result. */
export function examBriefs({ query, member, state }: Ask) {
  const wanted = (query.ids ?? '').split(',')
  return wanted.flatMap((id) => {
    const item = catalogue.exams.find((one) => one.id === id)
    const plan = state.exam.plans.find((one) => one.id === id)
    // Without a plan the catalogue entry goes out unchanged; an id unknown there too is dropped by
    // flatMap.
    if (!plan) return item ?? []
    const { attempts = [] } = state.exam.standings.get(`${member?.id} ${id}`) ?? {}
    const finished = attempts.filter(({ submitTime }) => submitTime)
    // Attempts without a score drop out, but a score of 0 stays.
    const scores = finished.flatMap(({ score }) => score ?? [])
    const { name, coverIdPath, allowExamTimes, examNotes } = plan
    return {
      ...item,
      id,
      name,
      coverIdPath,
      allowExamTimes,
      examNotes,
      isOverByPassExam: 0,
      examRegist: {
        examTimes: finished.length,
        topScore: scores.length ? Math.max(...scores) : undefined,
        // 0: passed. 1: failed.
        passStatus: finished.length ? Number(!finished.some(({ status }) => status === 6)) : null,
      },
    }
  })
}
