import type { Id } from '@/store/records'

export interface FilterCell {
  /** Also the name of the slot that holds its panel. */
  name: string
  label: string
  /** The panel takes all the room below the bar. */
  isFull?: boolean
  /** It narrows the list, which its label doesn't tell. */
  isSet?: boolean
}

export interface FilterOption {
  id: Id
  name: string
}

export interface FilterCategory extends FilterOption {
  children?: FilterCategory[]
}

/** A cell with options; the first one stands for all. */
export interface FilterMenu {
  name: string
  /** Caption while nothing is chosen. */
  label: string
  /** Stands before what is chosen, also before "all", with its own separator. */
  prefix?: string
  options: FilterOption[]
  chosen?: Id | undefined
}
