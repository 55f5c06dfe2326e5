import dashboardAPI from '@/api/dashboard'
import { http } from '@/commons/network/http'
import type { Id } from '../records'
import type { Context } from '../types'
import type { DashWidget, DashboardState, WidgetKey } from './state'

export type BoardContext = Context<DashboardState>

/** What the loader of a widget gets that keeps its figures itself. */
export interface Ask {
  id: Id
  item: DashWidget
}

/** Loaders write their types out: those of `dispatch` are made of them. */
export type Shaped<Argument extends Ask = Ask> = (
  context: BoardContext,
  argument: Argument,
) => Promise<void>
export type Shared = (context: BoardContext, id: Id) => Promise<void>

export const endpoint = (name: keyof typeof dashboardAPI, ...segments: Id[]): string =>
  [dashboardAPI[name], ...segments].join('/')

/** Reads what a widget shows. What comes after another dashboard was opened changes nothing there. */
export async function load<Value>(
  { state, commit }: BoardContext,
  key: WidgetKey,
  read: () => Promise<Value>,
  item?: DashWidget,
): Promise<void> {
  const board = state.dashInfo
  const isOpen = () => state.dashInfo === board
  try {
    const value = await read()
    if (!isOpen()) return
    if (item) item.data = value
    commit('SET_DASH_BOARD_TEMPLATE_DATAS', { key, value })
  } finally {
    if (isOpen()) commit('SUB_DASH_COUNT')
  }
}

/** A loader whose widget keeps the figures, made of a reply. */
export const shaped =
  <Reply, Argument extends Ask = Ask>(
    key: WidgetKey & keyof typeof dashboardAPI,
    shape: (reply: Reply, argument: Argument) => unknown,
    segments: (argument: Argument) => Id[] = ({ id }) => [id],
  ): Shaped<Argument> =>
  (context, argument) =>
    load(
      context,
      key,
      async () => shape(await http.get<Reply>(endpoint(key, ...segments(argument))), argument),
      argument.item,
    )

/** The same for figures that are the dashboard's, whatever the widget. */
export const shared =
  <Reply>(
    key: WidgetKey,
    shape: (reply: Reply) => unknown = (reply) => reply,
    name: keyof typeof dashboardAPI = key as never,
  ): Shared =>
  (context, id) =>
    load(context, key, async () => shape(await http.get<Reply>(endpoint(name, id))))

/** An empty answer arrives as a record without fields. */
export const isThere = (reply: object | null | undefined): boolean =>
  Boolean(reply) && Object.keys(reply!).length > 0
