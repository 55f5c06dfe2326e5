/*
 * Loads the list of dashboards and opens one of them. Opening reads the layout, commits its
 * widgets in order and then starts one loader for each known widget without waiting. Each widget
 * carries its own `hasFailed` mark, which `fill` sets and `dashLostFigures` reads to ask again for
 * just those that failed.
 */
import dashboardAPI from '@/api/dashboard'
import { addressOf } from '../addressOf'
import { type Fields, HttpFailure, http } from '@/commons/network/http'
import { latest } from '../latest'
import { masked } from '../masked'
import { type Id, type Listed, listOf } from '../records'
import type { Context } from '../types'
import { argumentOf, kinds } from './kinds'
import {
  type DashLayout,
  type DashListEntry,
  type DashWidget,
  type DashboardState,
  type WidgetKey,
  emptyWidgets,
} from './state'

type DashboardContext = Context<DashboardState>

export async function dashList({ commit }: DashboardContext, arg: Id): Promise<DashListEntry[]> {
  const reply = await http.get<Listed<DashListEntry>>(addressOf(dashboardAPI.dashboard, arg))
  const boards = listOf(reply)
  commit('SET_DASH_LIST_DATAS', boards)
  return boards
}

/** Opens a dashboard: its widgets are there at once, and get their figures one by one. */
export async function dashTemplate(context: DashboardContext, id: Id): Promise<DashWidget[]> {
  const { commit, state } = context
  const isWanted = latest('dashTemplate')
  try {
    const layout = await masked(context, () =>
      http.get<DashLayout>(addressOf(dashboardAPI.dashTemplate, id)),
    )
    // Checked after the wait: an opening that is no longer wanted commits nothing and returns an
    // empty list.
    if (!isWanted()) return []
    const widgets = widgetsOf(layout)
    commit('SET_DASH_COUNT', widgets.length)
    commit('SET_DASH_COUNT_LENGTH', widgets.length)
    commit('SET_DASH_TEMPLATE', widgets)
    commit('SET_DASH_INFO', layout)
  } catch (error) {
    console.warn(error)
    throw error
  }
  // From the state: what is written to these records is seen on the screen.
  const shown = state.dashTemplate!
  // Not awaited, so the caller gets the widgets while their figures are still on the way.
  fillWidgets(context, id, shown)
  return shown
}

type Entry = Record<string, DashWidget | null> | null

function widgetsOf({ canvas }: DashLayout): DashWidget[] {
  if (!canvas?.containers) return []
  // The containers are JSON within the reply, and just the first one is read. Text that doesn't
  // parse throws, which `dashTemplate` logs and passes on.
  const [{ cubeLayout }] = JSON.parse(canvas.containers) as [
    { cubeLayout: { renderList: Entry[] } },
  ]
  // Widgets without `appSort` go last. Equal places are compared first because Infinity minus
  // Infinity is NaN, which is no order.
  const place = ({ appSort }: DashWidget) => Number(appSort ?? Infinity)
  return (
    cubeLayout.renderList
      // The first entry is the layout's own.
      .slice(1)
      .map((entry) => Object.values(entry ?? {})[0])
      .filter((widget): widget is DashWidget => Boolean(widget))
      .toSorted((one, other) => (place(one) === place(other) ? 0 : place(one) - place(other)))
  )
}

function fillWidgets(context: DashboardContext, id: Id, widgets: DashWidget[]): void {
  // Starts with every widget field and strikes out those in the layout; what remains is set to
  // null at the end.
  const absent = new Set(Object.keys(emptyWidgets()) as WidgetKey[])
  for (const item of widgets) {
    const kind = kinds[item.name]
    if (!kind) {
      console.warn('匹配不上', item.name)
      continue
    }
    // The rankings share one mark.
    absent.delete(kind.loader === 'dashRank' ? 'dashRank' : kind.key)
    // Has to come before `fill`, whose argument may contain it.
    if (kind.moniType) item.moniType = kind.moniType(item.extraParam ?? {})
    // The failure is already marked on the item; the empty catch keeps it from becoming an
    // unhandled rejection and from stopping other widgets.
    fill(context, id, item).catch(() => {})
  }
  for (const key of absent) context.commit('SET_DASH_BOARD_TEMPLATE_DATAS', { key, value: null })
}

async function fill(context: DashboardContext, id: Id, item: DashWidget): Promise<void> {
  const dispatch = context.dispatch as (name: string, argument: unknown) => Promise<unknown>
  // Known to exist: `fillWidgets` skips names without a kind.
  const kind = kinds[item.name]!
  try {
    await dispatch(kind.loader, argumentOf(kind, id, item))
    item.hasFailed = false
  } catch (failure) {
    item.hasFailed = true
    throw failure
  }
}

/** Asks for the figures of an open dashboard that got lost. Rejects as long as some don't come. */
export async function dashLostFigures(context: DashboardContext, id: Id): Promise<void> {
  const { state, commit } = context
  const lost = (state.dashTemplate ?? []).filter(({ hasFailed }) => hasFailed)
  // Raised by the number of loaders about to run again, before they start.
  commit('SET_DASH_COUNT', state.dashCount + lost.length)
  // Rejects at the first failure, while the other loaders run on and still update their marks.
  await Promise.all(lost.map((item) => fill(context, id, item)))
  // Some may have got lost meanwhile.
  if (state.dashTemplate?.some(({ hasFailed }) => hasFailed)) throw new HttpFailure(0)
}

export const dashReport = (_: DashboardContext, body: Fields): Promise<unknown> =>
  http.post(dashboardAPI.dashReport, body, { encoding: 'form' })
