/*
 * Keeps five paged lists of the message store behind one tab index. Each entry of `kinds` ties a
 * list to its request, its commits and the functions that turn a row into a time, a card and an
 * opening action, and `useKind` gives them all the same shape, so a screen needs only `current`.
 * Rows aren't held here: `fill` commits them to the store, and computed values read them back. The
 * first tab loads at once, and a change of tab or a return to the screen asks for the current list
 * again, apart from works whose review wasn't saved.
 */
import { computed, ref, watch } from 'vue'
import { onReturn } from '@/components/view/onReturn'
import type { Time } from '@/commons/format/time'
import type { AgencyEnd, AgencyList, MessageState } from '@/store/home/message'
import type { Id, Page } from '@/store/records'
import { store } from '@/store/store'
import { useDetails } from '@/components/list/useDetails'
import { useStoreList } from '@/components/list/useStoreList'
import { type Card, approvalCard, evaluationCard, paperCard, reportCard, workCard } from './cards'
import {
  goApprovalDeatils,
  goReportDeatils,
  goWorkDetails,
  markPaper,
  satisfiedResearch,
} from './openers'

type RowOf<K extends AgencyList> = MessageState[K][number]

interface Kind<K extends AgencyList> {
  list: K
  /**
   * Names the state flag that `end` commits and `isLast` reads, so it must belong to the same list
   * as `list`.
   */
  end: AgencyEnd
  ask: (wanted: { page: number; pageSize: number }) => Promise<Page<RowOf<K>>>
  fill: (rows: { init: boolean; value: MessageState[K] }) => void
  time: (row: RowOf<K>) => Time
  card: (row: RowOf<K>) => Card | undefined
  open: (row: RowOf<K>) => Promise<unknown>
}

interface Row {
  id: Id
  createTime: Time
  card: Card | undefined
  open: () => Promise<unknown>
}

/** One of the five lists, whatever it is of. */
function useKind<K extends AgencyList>(kind: Kind<K>) {
  const { list, end, ask, fill, time, card, open } = kind
  // A function rather than a value: each computed that calls it reads the store's present array,
  // also after a commit has replaced it.
  const found = () => store.state.message[list] as RowOf<K>[]
  return {
    ...useStoreList<RowOf<K>>({
      ask,
      rows: found,
      fill: (all) => fill({ init: true, value: all as MessageState[K] }),
      end: (value) => store.commit('MESSAGE_SET_AGENCY_LOAD_MORE_NOT', { name: end, value }),
    }),
    isLast: computed(() => store.state.message[end]),
    rows: computed((): Row[] =>
      found().map((row) => ({
        id: row.id,
        createTime: time(row),
        card: card(row),
        // Binding the row here lets five row types share one `Row`, which can be opened without
        // knowing its kind.
        open: () => open(row),
      })),
    ),
  }
}

/**
 * Places in `kinds` below, which are tab numbers too: whoever reorders that array must change
 * these with it.
 */
const PAPERS = 1
const WORKS = 2

/** What others wait for the member to do, in five tabs. */
export function useAgency() {
  const { commit, dispatch } = store
  commit('MESSAGE_SET_AGENCY_EMPTY_DATAS')
  const publishedBy = useDetails(
    () => store.state.message.messageApproval,
    ({ businessId }) => businessId,
    (ids) => dispatch('getPublished', ids),
  )
  const kinds: ReturnType<typeof useKind>[] = [
    useKind({
      list: 'messageSatisfiedResearchs',
      end: 'messageAgenctSatisfiedResearchDatasNot',
      ask: (wanted) => dispatch('getMessageSatisfiedResearchs', wanted),
      fill: (rows) => commit('MESSAGE_SET_AGENCY_DATAS1', rows),
      time: ({ classActivity }) => classActivity?.createTime,
      card: evaluationCard,
      open: satisfiedResearch,
    }),
    useKind({
      list: 'messageMarkPapers',
      end: 'messageAgenctExamDatasNot',
      ask: (wanted) => dispatch('getMessageMarkPapers', wanted),
      fill: (rows) => commit('MESSAGE_SET_AGENCY_DATAS2', rows),
      time: ({ createTime }) => createTime,
      card: paperCard,
      async open(row) {
        // `kinds` is complete by the time a row is opened, so it may be used within its own
        // initializer. The list is asked for anew only if `markPaper` answers with something
        // truthy.
        if (await markPaper(row)) await kinds[PAPERS]!.refresh()
      },
    }),
    useKind({
      list: 'messageAuditWorks',
      end: 'messageAgenctWorkDatasNot',
      ask: (wanted) => dispatch('getMessageAuditWorks', wanted),
      fill: (rows) => commit('MESSAGE_SET_AGENCY_DATAS3', rows),
      time: ({ createTime }) => createTime,
      card: workCard,
      open: goWorkDetails,
    }),
    useKind({
      list: 'messageReport',
      end: 'messageAgenctReportDatasNot',
      ask: (wanted) => dispatch('getMessageReport', wanted),
      fill: (rows) => commit('MESSAGE_SET_AGENCY_DATAS4', rows),
      time: ({ createTime }) => createTime,
      card: reportCard,
      open: goReportDeatils,
    }),
    useKind({
      list: 'messageApproval',
      end: 'messageAgenctApprovalDatasNot',
      ask: (wanted) => dispatch('getApprovalRows', wanted),
      fill: (rows) => commit('MESSAGE_SET_AGENCY_DATAS5', rows),
      time: ({ createTime }) => createTime,
      card: (row) => approvalCard(row, publishedBy(row)),
      open: goApprovalDeatils,
    }),
  ]

  const homeAgenctSelect = ref(0)
  // The `!` holds only while the tab index stays within 0 to 4.
  const current = computed(() => kinds[homeAgenctSelect.value]!)

  // What is shown there may have been done meanwhile.
  watch(current, (kind) => void kind.refresh(), { immediate: true })
  onReturn(() => {
    // A work stays as it is until its review is saved.
    const { messageWorkUpdata } = store.state.message
    if (homeAgenctSelect.value === WORKS && !messageWorkUpdata) return
    // Comes after the check above, which needs the flag as the review left it. Clearing it from
    // another tab loses nothing, since a change to the works loads them anyway.
    commit('MESSAGE_SET_WORK_SCORE_UPDATED', false)
    void current.value.refresh()
  })
  // Follows whichever list is current, so a change of tab hands the store the new list's value
  // too.
  watch(
    () => current.value.isLoaded.value,
    (isLoaded) => commit('MESSAGE_SET_AGENCY_LOAD_END', isLoaded),
    { immediate: true },
  )

  return { homeAgenctSelect, current }
}
