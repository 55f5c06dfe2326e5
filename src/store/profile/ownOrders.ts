import { createOwnChange } from '../ownChange'
import { type Id, type Page, sameId } from '../records'
import type { MallOrderItem } from './pointsActions'

interface OrderChange {
  /** An order was placed when there were these lines. */
  before?: string[] | undefined
  /** The goods of this order have arrived. */
  received?: Id
}

export interface OrderQuery {
  page: number
  pageSize: number
  status?: number | undefined
  name?: string | undefined
}

const changes = createOwnChange<OrderChange>('order')
export const noteOrderChange = (change: OrderChange): void => changes.note('orders', change)

/** Who has commented on an order doesn't find it among those that wait for it. */
export const forgetOrderChanges = (): void => changes.forget()

const AWAITS_COMMENT = 2

function isKnownTo(
  items: MallOrderItem[],
  { page, pageSize, status, name }: OrderQuery,
  { before, received }: OrderChange,
): boolean {
  if (page > 1 || name) return true
  if (before) return status !== undefined || items.some(({ id }) => !before.includes(String(id)))
  const lines = items.filter(({ mallOrder }) => sameId(mallOrder.id, received))
  const isMissing = !lines.length && status === AWAITS_COMMENT && items.length < pageSize
  return !isMissing && lines.every(({ mallOrder }) => mallOrder.status >= AWAITS_COMMENT)
}

/** The member's orders, asked for again while an answer doesn't know what they have just done. */
export const withOwnOrders = <T extends Page<MallOrderItem>>(
  query: OrderQuery,
  ask: () => Promise<T>,
): Promise<T> => changes.knownTo(ask, ({ items }, change) => isKnownTo(items, query, change))
