/*
 * Connects the shared study list to the subject part of the store and renames its cards and toCard
 * for the subject screen.
 */
import { openSubject } from '@/components/study/openSubject'
import { store } from '@/store/store'
import { useStudyList } from '../../components/useStudyList'

const FOR_PHONES = { publishClient: 2 }

export function useSubjectList() {
  const { cards, toCard, ...list } = useStudyList({
    // FOR_PHONES is spread last, so it wins over a publishClient in params.
    ask: (params) => store.dispatch('getSubjectList', { params: { ...params, ...FOR_PHONES } }),
    share: (subjects) => store.commit('SET_SUBJECT_LIST', subjects),
    update: (edit) => store.commit('UPDATE_SUBJECT_LIST_ITEM', edit),
    open: openSubject,
  })
  return { ...list, subjectList: cards, toDetail: toCard }
}
