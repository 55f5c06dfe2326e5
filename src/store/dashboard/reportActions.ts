/*
 * Makes the report actions out of small wrappers: `posted` or `got` sends the fields, `report`
 * commits the reply and hands it back, and `counted` adds to a counter on top. No dashboard has to
 * be open for them.
 */
import dashboardAPI from '@/api/dashboard'
import { type Fields, http } from '@/commons/network/http'
import type { Context } from '../types'
import type { emptyReports } from './state'

type Report = (context: Context, fields: Fields) => Promise<unknown>

/** A report keeps its last reply in the field that its mutation is named after. */
const report =
  (
    name: keyof ReturnType<typeof emptyReports>,
    ask: (fields: Fields) => Promise<unknown>,
  ): Report =>
  async ({ commit }, fields) => {
    // A failed request leaves here, so the field keeps the reply it had before.
    const reply = await ask(fields)
    commit(name, reply)
    return reply
  }
const posted = (url: string) => (body: Fields) => http.ask(url, body, { encoding: 'json' })
const got = (url: string) => (params: Fields) => http.get(url, params)

/**
 * Counts only reads that succeeded, and only after their reply has been committed. Whoever sees
 * the counter rise can therefore rely on the field being filled.
 */
const counted =
  (read: Report): Report =>
  async (context, fields) => {
    const reply = await read(context, fields)
    context.commit('dashboardCount')
    return reply
  }

/**
 * The action and its mutation differ in name here: `dashboardCity` fills `dashboardmapCity`.
 */
export const dashboardCity: Report = counted(
  report('dashboardmapCity', posted(dashboardAPI.mapcity)),
)
export const dashboardVisitHour: Report = report(
  'dashboardVisitHour',
  posted(dashboardAPI.visitHour),
)
export const dashboardVisitDay: Report = report('dashboardVisitDay', posted(dashboardAPI.visitDay))
export const dashboardorgStudy: Report = report('dashboardorgStudy', posted(dashboardAPI.orgStudy))
export const dashboardcourseStudy: Report = report(
  'dashboardcourseStudy',
  posted(dashboardAPI.courseStudyTime),
)
export const dashboardStudyUpdate: Report = report(
  'dashboardStudyUpdate',
  posted(dashboardAPI.courseStudyUpdate),
)
export const dashboardVisitModule: Report = report(
  'dashboardVisitModule',
  got(dashboardAPI.visitModule),
)
export const dashboardterminal: Report = report('dashboardterminal', posted(dashboardAPI.terminal))
export const dashboarduserstatOnline: Report = counted(
  report('dashboarduserstatOnline', got(dashboardAPI.userstatOnline)),
)

export async function emptydashboardCount({ commit }: Context): Promise<void> {
  commit('emptydashboardCount')
}
