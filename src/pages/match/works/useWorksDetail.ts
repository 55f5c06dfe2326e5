import { computed } from 'vue'
import { toast } from '@/commons/screen/feedback'
import { rootVm } from '@/commons/session/setVm'
import { useSending } from '@/components/form/useSending'
import { useAside } from '@/components/status/useAside'
import { useRecord } from '@/components/status/useRecord'
import { onReturn } from '@/components/view/onReturn'
import { texts } from '@/i18n'
import { type Id, listOf, sameId } from '@/store/records'
import { settled } from '@/store/settled'
import { store } from '@/store/store'

const RELATED = 10

/** One works, with its way through the competition and what the member thinks of it. */
export function useWorksDetail(id: Id, isForJury: boolean) {
  const read = () => store.dispatch('worksDeatil', id)
  const { record: works, status: statusLoad, reason, load } = useRecord(read)
  // It may have been marked on the screens behind it.
  onReturn(load)
  const { send } = useSending()
  /** An address for the jury may have been passed on: only a juror has a mark to give. */
  const isJudging = computed(() => isForJury && (!works.value || Boolean(works.value.worksJury)))

  // The jury sees the works alone.
  const { answer: stages } = useAside(() => store.dispatch('worksProgress', id), {
    of: () => (isJudging.value ? undefined : id),
  })
  const likeIt = computed(() => {
    const { competitionProcess, competitionType } = works.value ?? {}
    return { processId: competitionProcess?.id, typeId: competitionType?.id, worksId: id }
  })
  const { answer: others } = useAside(
    () => store.dispatch('relevantWork', { page: 1, pageSize: RELATED, ...likeIt.value }),
    { of: () => (isJudging.value || !works.value ? undefined : JSON.stringify(likeIt.value)) },
  )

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
      works.value = await read()
      return Boolean(works.value?.haveClick)
    }
    await send(() => settled(praise, isPraised), texts.componentsStrings.commitCommentFailed)
  }

  return {
    works,
    isJudging,
    statusLoad,
    reason,
    load,
    procInfo: computed(() => listOf(stages.value)),
    RelevantWorkList: computed(() => listOf(others.value)),
    mayRate,
    canPraise,
  }
}
