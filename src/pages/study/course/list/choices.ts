import type { FilterCategory } from '@/components/filter/types'
import type { TopicChoice } from '../../components/choices'

export interface CategoryChoice extends TopicChoice {
  /** The fourth level below it. */
  last: FilterCategory[]
}
