import { computed, reactive, ref } from 'vue'
import { inTime } from '@/commons/keeping/inTime'
import { isRefusal } from '@/commons/network/http'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import { useAside } from '@/components/status/useAside'
import { latest } from '@/store/latest'
import { type Listed, listOf } from '@/store/records'
import type {
  GoodsBlock,
  MallBanner,
  MallCategory,
  MallGoods,
  MallNotice,
} from '@/store/integralMall/goods'
import type { LotteryInfo } from '@/store/lottery/actions'
import { store } from '@/store/store'

/** Names of the rows, as they travel and as their cards are told apart. */
export const RECOMMENDED = '精品推荐'
export const RANKING = '兑换排行榜'

/** The last answers may take so long before the page opens without them, and they move what stands there. */
const PATIENCE = 700

/** All that the mall's home shows. What fails to load keeps its former answer, and hides nothing else. */
export function useMallHome() {
  const shown = reactive({
    banner: [] as MallBanner[],
    notice: [] as MallNotice[],
    categoryList: [] as MallCategory[],
    recommended: [] as MallGoods[],
    ranking: undefined as MallGoods[] | undefined,
    aggregateList: [] as GoodsBlock[],
    lotteryInfo: undefined as LotteryInfo | undefined,
  })
  const status = ref<LoadStatus>('loading')
  const isLoading = ref(false)
  const isLoaded = ref(false)

  async function loadAll(): Promise<void> {
    const isWanted = latest(shown)
    isLoading.value = true
    status.value = 'loading'
    const fill = async <T>(ask: Promise<Listed<T>>, show: (list: T[]) => void) => {
      const list = listOf(await ask)
      if (isWanted()) show(list)
    }
    const goods = [
      fill(store.dispatch('recommendList'), (list) => (shown.recommended = list)),
      fill(store.dispatch('exchangeList'), (list) => (shown.ranking = list)),
      fill(store.dispatch('getAggregateList'), (list) => (shown.aggregateList = list)),
    ]
    const others = [
      fill(store.dispatch('getBanner'), (list) => (shown.banner = list)),
      fill(store.dispatch('getNotice'), (list) => (shown.notice = list)),
      fill(store.dispatch('getCategory'), (list) => {
        // One without a name leads nowhere.
        shown.categoryList = list.filter(({ categoryName }) => categoryName)
      }),
      store.dispatch('getLotteryInfo', {}).then((info) => {
        if (isWanted()) shown.lotteryInfo = info.id ? info : undefined
      }),
    ]
    const all = Promise.allSettled([...goods, ...others])
    const hasGoods = await Promise.any(goods).then(
      () => true,
      () => false,
    )
    await inTime(all, PATIENCE)
    if (!isWanted()) return
    isLoading.value = false
    isLoaded.value ||= hasGoods
    status.value = 'loadError'
    const lost = (await all).find((one) => one.status === 'rejected' && !isRefusal(one.reason))
    if (lost?.status === 'rejected') throw lost.reason
  }
  const { load: init } = useAside(loadAll, { afterBack: true })

  /** The ranking stands even when nothing has been exchanged. */
  const rows = computed(() =>
    [
      { key: RECOMMENDED, list: shown.recommended },
      ...(shown.ranking ? [{ key: RANKING, list: shown.ranking }] : []),
    ].filter(({ key, list }) => key === RANKING || list.length),
  )

  return { shown, rows, status, isLoading, isLoaded, init }
}
