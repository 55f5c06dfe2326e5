/*
 * Builds the choices for filtering and ordering the knowledge list. Both functions read the texts
 * when they are called, not when the module loads.
 */
import type { FilterOption } from '@/components/filter/types'
import { texts } from '@/i18n'
import { AUDIO, EXCEL, H5, OTHER, PDF, PPT, VIDEO, WORD } from '../fileTypes'

export function typeOptions(): FilterOption[] {
  const words = texts.knowledgeStrings
  // The id of `VIDEO` is 0, so an id must not be tested for being truthy.
  return [
    { id: '', name: words.knowledgeTypeAll },
    { id: WORD, name: words.knowledgeTypeDoc },
    { id: EXCEL, name: words.knowledgeTypeExcel },
    { id: PPT, name: words.knowledgeTypePpt },
    { id: PDF, name: words.knowledgeTypePdf },
    { id: AUDIO, name: words.knowledgeTypeMp3 },
    { id: VIDEO, name: words.knowledgeTypeMp4 },
    { id: H5, name: words.knowledgeTypeH5 },
    { id: OTHER, name: words.knowledgeTypeOther },
  ]
}

/** The place of an order is its code. */
export function orderOptions(): FilterOption[] {
  const { knowledgeSortNew, knowledgeSortHot, knowledgeSortPraise } = texts.knowledgeStrings
  // The second name, `knowledgeSortHot`, gets id 1. Moving a name changes the code it stands for.
  return [knowledgeSortNew, knowledgeSortHot, knowledgeSortPraise].map((name, id) => ({ id, name }))
}
