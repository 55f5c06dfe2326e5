import { computed, reactive, ref, shallowRef } from 'vue'
import { date } from '@/commons/format/time'
import { rootVm } from '@/commons/session/setVm'
import { usePagedList } from '@/components/list/usePagedList'
import { texts } from '@/i18n'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import type { ClassSign, ReportData } from '@/store/train/types'
import { useClass } from '../class/useClass'

/** In the order of the tabs, the states that they list; 0 is all. */
const STATES = [0, 1, 2, 4, 3]

/** The sign-ins of a class by day, and its report-in. */
export function useSignList(id: Id) {
  const { isClosed, load: loadClass } = useClass(() => id)
  const reportData = shallowRef<ReportData>()
  const tabItemSelected = ref(0)
  // Their names may arrive after the screen.
  const numbers = reactive(STATES.map(() => ({ name: '', num: 0 })))
  const tabItems = computed(() =>
    texts.trainStrings.signup.tabItems.map((name, index) => ({ name, num: numbers[index]!.num })),
  )

  async function loadAround(): Promise<void> {
    const memberId = rootVm.global.currentUser?.id
    const [classStudent, found] = await Promise.all([
      store.dispatch('getReportDataFn', { classId: id, memberId }),
      loadClass(),
    ])
    reportData.value = { ...found, classStudent }
    // The tabs keep their numbers where the counts fail.
    const { isOpenSign } = found
    await store.dispatch('getSignCountDatas', { id, isOpenSign, tabItems: numbers }).catch(() => {})
  }

  const list = usePagedList<ClassSign>({
    pageSize: 20,
    async ask(wanted) {
      const signStatus = STATES[tabItemSelected.value]
      const query = { classId: id, ...wanted, ...(signStatus && { signStatus }) }
      const [page] = await Promise.all([
        store.dispatch('getSignListFn', query),
        wanted.page === 1 ? loadAround() : undefined,
      ])
      return page
    },
  })

  const isShowReport = computed(
    () => tabItemSelected.value === 0 && Number(reportData.value?.isReport) === 2,
  )
  /** Others may look, and have no part in it. */
  const isStudent = computed(
    () => !reportData.value || Number(reportData.value.classStudent?.status) === 2,
  )

  /** The report-in stands with the sign-ins of its day; one whose day isn't listed yet comes first. */
  const days = computed(() => {
    const found = new Map<string, ClassSign[]>()
    const reportDay = isShowReport.value ? date(reportData.value?.reportStartTime) : undefined
    if (
      reportDay !== undefined &&
      !list.items.value.some((one) => date(one.startTime) === reportDay)
    )
      found.set(reportDay, [])
    for (const sign of list.items.value) {
      const day = date(sign.startTime)
      if (day) found.set(day, [...(found.get(day) ?? []), sign])
    }
    return [...found].map(([day, signs]) => ({ day, signs, hasReport: day === reportDay }))
  })

  function tabItemClick(index: number): void {
    if (index === tabItemSelected.value) return
    tabItemSelected.value = index
    list.restart()
  }

  void list.loadTop()
  return { isClosed, reportData, isStudent, tabItems, tabItemSelected, tabItemClick, list, days }
}
