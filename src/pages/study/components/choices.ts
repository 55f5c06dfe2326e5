import type { Fields } from '@/commons/network/http'

export interface TopicChoice {
  name: string
  /** Its part of the question for the list. */
  filter: Fields
}
