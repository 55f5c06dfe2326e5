/*
 * Keeps a growing list of attempts with its page and load state. `start` sets the exam and has to
 * come first, as `load` asks for whatever `examId` holds. Each call of `load` outdates the earlier
 * ones, whose answers and errors are then dropped.
 */
import { ref } from 'vue'
import type { LoadStatus } from '@/components/loadStatus'
import { store } from '@/store/store'
import type { ExamAttempt } from '@/store/comment/componentActions'
import type { Id } from '@/store/records'

const PAGE_SIZE = 10

/** The member's attempts at one exam, page by page. */
export function useAttempts() {
  const dataList = ref<ExamAttempt[]>([])
  const page = ref({ number: 0, isLast: false })
  const loading = ref(false)
  const statusLoad = ref<LoadStatus>('loading')
  let examId: Id = ''
  let latestRequest = 0

  async function load(number: number): Promise<void> {
    const request = ++latestRequest
    loading.value = true
    try {
      const asked = { examId, page: number, pageSize: PAGE_SIZE }
      const { items, recordCount } = await store.dispatch('componentsExamRecords', asked)
      if (request !== latestRequest) return
      dataList.value = number === 1 ? items : [...dataList.value, ...items]
      // With 25 records page 2 reaches 20 and isn't the last, page 3 reaches 30 and is. No records
      // make page 1 the last.
      page.value = { number, isLast: number * PAGE_SIZE >= recordCount }
      statusLoad.value = 'notDatas'
    } catch {
      if (request === latestRequest) statusLoad.value = 'loadError'
    } finally {
      if (request === latestRequest) loading.value = false
    }
  }

  function start(id: Id): void {
    examId = id
    dataList.value = []
    statusLoad.value = 'loading'
    page.value = { number: 0, isLast: false }
    void load(1)
  }

  return {
    dataList,
    page,
    loading,
    statusLoad,
    start,
    loadTop: () => load(1),
    // A failed load leaves `page` as it was, so the next call asks for the same page again.
    loadMore: () => load(page.value.number + 1),
  }
}
