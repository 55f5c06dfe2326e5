import type { Fields } from '@/commons/http'

export interface TopicChoice {
  name: string
  /** Its part of the question for the list. */
  filter: Fields
}
