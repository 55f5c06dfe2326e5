import type { Fields } from '@/commons/http'
import type { FilterCategory } from '@/components/filter/types'

export interface TopicChoice {
  name: string
  /** Its part of the question for the list. */
  filter: Fields
}

export interface CategoryChoice extends TopicChoice {
  /** The fourth level below it. */
  last: FilterCategory[]
}
