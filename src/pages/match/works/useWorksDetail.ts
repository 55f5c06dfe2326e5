import { computed, ref, shallowRef } from 'vue'
import { SessionOver } from '@/commons/network/http'
import { toast, toastFailure } from '@/commons/screen/feedback'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { rootVm } from '@/commons/session/setVm'
import { useSending } from '@/components/form/useSending'
import { onReturn } from '@/components/view/onReturn'
import { texts } from '@/i18n'
import type { ProcessWorks, WorksDetail, WorksRecord } from '@/store/match/types'
import { type Id, listOf, sameId } from '@/store/records'
import { settled } from '@/store/settled'
import { store } from '@/store/store'

const RELATED = 10

/** One works, with its way through the competition and what the member thinks of it. */
export function useWorksDetail(id: Id, isJudging: boolean) {
  const works = shallowRef<WorksDetail>()
  const statusLoad = ref<LoadStatus>('loadingDetail')
  const procInfo = shallowRef<ProcessWorks[]>([])
  const RelevantWorkList = shallowRef<WorksRecord[]>([])
  const { send } = useSending()

  /** Also quietly, after a change. */
  async function refresh(): Promise<void> {
    works.value = await store.dispatch('worksDeatil', id)
  }

  async function load(): Promise<void> {
    statusLoad.value = 'loadingDetail'
    try {
      await refresh()
      if (!isJudging) void loadAround()
    } catch (failure) {
      if (failure instanceof SessionOver) return
      statusLoad.value = statusAfter(failure)
      void toastFailure(failure)
    }
  }

  async function loadAround(): Promise<void> {
    const { competitionProcess, competitionType } = works.value!
    const related = {
      page: 1,
      pageSize: RELATED,
      processId: competitionProcess?.id,
      typeId: competitionType?.id,
      worksId: id,
    }
    const [stages, others] = await Promise.all([
      store.dispatch('worksProgress', id).catch(() => []),
      store.dispatch('relevantWork', related).catch(() => []),
    ])
    procInfo.value = listOf(stages)
    RelevantWorkList.value = listOf<WorksRecord>(others)
  }
  void load()
  const renew = () => refresh().catch(() => {})
  // A mark may have arrived after its screen was left.
  onReturn(() => (works.value ? renew() : load()))

  const isOwn = computed(() => sameId(works.value?.member?.id, rootVm.global.currentUser?.id))
  /** Nobody rates their own works. */
  function mayRate(): boolean {
    if (isOwn.value) void toast(texts.matchStrings.reviewMyselfWorks)
    return !isOwn.value
  }

  /** A praise is given once and can't be taken back. */
  async function canPraise(): Promise<void> {
    const before = works.value!
    if (before.haveClick) return
    const praise = async () => {
      await store.dispatch('worksZan', id)
      works.value = { ...before, haveClick: 1, praiseTotal: (before.praiseTotal ?? 0) + 1 }
    }
    const isPraised = async () => {
      await refresh()
      return Boolean(works.value?.haveClick)
    }
    await send(() => settled(praise, isPraised), texts.componentsStrings.commitCommentFailed)
  }

  return {
    works,
    statusLoad,
    load,
    refresh: renew,
    procInfo,
    RelevantWorkList,
    mayRate,
    canPraise,
  }
}
