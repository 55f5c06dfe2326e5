import { texts } from '@/i18n'
import type { HomeContentItem, RankStudyItem } from '@/store/home/types'
import { cardOf, isCourse } from './content'

/** What a card shows of a course, a subject or any other content. */
export interface CardLook {
  name: string
  label: string
  count: number | undefined
  cover: string | undefined
  /** Whose default picture stands in. */
  coverKind: string
}

/** A course or a subject of a list that the server ranks. */
export const studyLook = (item: RankStudyItem): CardLook => {
  const isOne = isCourse(item)
  return {
    name: item.name,
    label: texts.homeStrings[isOne ? 'SCourse' : 'SSpecial'],
    count: item.visits || 0,
    cover: item.coverPath,
    coverKind: isOne ? 'course' : 'subject',
  }
}

/** A content of a layout module, whose cover the store has chosen. */
export const contentLook = (item: HomeContentItem): CardLook => ({
  ...cardOf(item),
  cover: item.coverPath,
})

/** A content of a business home. */
export const customLook = (item: HomeContentItem): CardLook => ({
  ...cardOf(item),
  cover: item.imagePath || item.coverIdPath || item.coverPath,
})
