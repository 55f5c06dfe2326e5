import { computed, ref } from 'vue'
import { date } from '@/commons/format/time'
import { knownMemberId } from '@/commons/session/memberKnown'
import { usePagedList } from '@/components/list/usePagedList'
import { useAside } from '@/components/status/useAside'
import { onVisit } from '@/components/view/onReturn'
import { texts } from '@/i18n'
import { type Id, filled } from '@/store/records'
import { store } from '@/store/store'
import { isTraineeIn } from '@/store/train/classRoles'
import type { ClassSign, ReportData } from '@/store/train/types'
import { useClass } from '../class/useClass'

/** In the order of the tabs, the states that they list; 0 is all. */
const STATES = [0, 1, 2, 4, 3]

/** The sign-ins of a class by day, and its report-in. */
export function useSignList(id: Id) {
  const { data, isClosed, load: loadClass } = useClass(() => id)
  const { dispatch } = store
  const tabItemSelected = ref(0)

  const around = { afterBack: true }
  useAside(loadClass, around)
  const { answer: own, load: loadOwn } = useAside(
    async () => dispatch('getReportDataFn', { classId: id, memberId: await knownMemberId() }),
    around,
  )
  const { answer: role } = useAside(() => dispatch('readClassRoles', id), around)
  /** Others may look, and have no part in it. Nothing until it is known. */
  const isStudent = computed(() => role.value ?? isTraineeIn(store.state.class_store, id))
  /** The class's own record or the member's says when to report in. */
  const reportData = computed<ReportData>(() => ({ ...data.value, ...filled(own.value ?? {}) }))

  const isOpenSign = computed(() => reportData.value.isOpenSign)
  const { answer: counted, load: loadCounts } = useAside(
    () =>
      dispatch('getSignCountDatas', {
        id,
        isOpenSign: isOpenSign.value,
        tabItems: STATES.map(() => ({ name: '', num: 0 })),
      }),
    { ...around, of: () => (data.value.id ? String(isOpenSign.value) : undefined) },
  )
  const tabItems = computed(() =>
    texts.trainStrings.signup.tabItems.map((name, index) => ({
      name,
      // Whoever heads the class has missed none.
      num: isStudent.value ? counted.value?.[index]?.num : undefined,
    })),
  )

  const list = usePagedList<ClassSign>({
    pageSize: 20,
    ask(wanted) {
      const signStatus = STATES[tabItemSelected.value]
      return dispatch('getSignListFn', {
        classId: id,
        ...wanted,
        ...(signStatus && { signStatus }),
      })
    },
  })

  const isShowReport = computed(
    () => tabItemSelected.value === 0 && reportData.value.isReport === 2,
  )

  /** The report-in comes first, under its own day where the first sign-ins are of another. */
  const days = computed(() => {
    const found = new Map<string, ClassSign[]>()
    for (const sign of list.items.value) {
      const day = date(sign.startTime)
      if (day) found.set(day, [...(found.get(day) ?? []), sign])
    }
    const all = [...found].map(([day, signs]) => ({ day, signs, hasReport: false }))
    if (!isShowReport.value) return all
    const day = date(reportData.value.reportStartTime)
    const { signs } = (all[0]?.day === day && all.shift()) || { signs: [] }
    return [{ day, signs, hasReport: true }, ...all]
  })

  function tabItemClick(index: number): void {
    if (index === tabItemSelected.value) return
    tabItemSelected.value = index
    list.restart()
  }

  const loadTop = () => Promise.all([loadOwn(), loadCounts(), list.loadTop()])

  void list.loadTop()
  onVisit((way) => {
    if (way === 'anew') tabItemClick(0)
    else void list.refresh()
  })
  return {
    isClosed,
    reportData,
    isStudent,
    tabItems,
    tabItemSelected,
    tabItemClick,
    list,
    loadTop,
    days,
  }
}
