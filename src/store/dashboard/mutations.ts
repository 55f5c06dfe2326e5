/*
 * Changes the dashboard state: the open board, its widgets' figures, the counters and the last
 * replies of the reports. Loaders commit by widget key, reports by the name of their field.
 */
import { sets } from '../sets'
import { type DashboardState, type WidgetKey, emptyWidgets } from './state'

const set = sets<DashboardState>()

export const mutations = {
  // Replacing `dashInfo` also cuts off reads still under way: `load` compares it with the board it
  // started on and then neither commits nor counts down. The list of dashboards and the reports
  // stay.
  CLEAR_BOARD_DATAS(state: DashboardState): void {
    const closed = { dashTemplate: null, dashInfo: null, dashCount: 0, dashCountAll: 0 }
    Object.assign(state, closed, emptyWidgets())
  },
  SET_DASH_COUNT: set('dashCount'),
  SET_DASH_COUNT_LENGTH: set('dashCountAll'),
  SUB_DASH_COUNT(state: DashboardState): void {
    state.dashCount -= 1
  },
  SET_DASH_BOARD_TEMPLATE_DATAS(
    state: DashboardState,
    { key, value }: { key: WidgetKey; value: unknown },
  ): void {
    state[key] = value
  },
  // Leaves an empty list, unlike `emptyWidgets`, which sets null.
  CLEAR_DASH_BOARD_TEMPLATE_DATAS(state: DashboardState, key: WidgetKey): void {
    state[key] = []
  },
  SET_DASH_TEMPLATE: set('dashTemplate'),
  SET_DASH_INFO: set('dashInfo'),
  SET_DASH_LIST_DATAS: set('dashListDatas'),
  dashboardmapCity: set('dashboardmapCity'),
  dashboardVisitHour: set('dashboardVisitHour'),
  dashboardVisitDay: set('dashboardVisitDay'),
  dashboardVisitModule: set('dashboardVisitModule'),
  dashboardorgStudy: set('dashboardorgStudy'),
  dashboardcourseStudy: set('dashboardcourseStudy'),
  dashboardStudyUpdate: set('dashboardStudyUpdate'),
  dashboardterminal: set('dashboardterminal'),
  dashboarduserstatOnline: set('dashboarduserstatOnline'),
  dashboardCount(state: DashboardState): void {
    state.dashboardCount += 1
  },
  emptydashboardCount(state: DashboardState): void {
    state.dashboardCount = 0
  },
}
