import { computed, ref, shallowRef } from 'vue'
import { type HttpFailure, SessionOver } from '@/commons/network/http'
import { messageBox, toastFailure } from '@/commons/screen/feedback'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { useSending } from '@/components/form/useSending'
import { onReturn } from '@/components/view/onReturn'
import { texts } from '@/i18n'
import { latest } from '@/store/latest'
import type { CompetitionRecord, WorksRecord } from '@/store/match/types'
import { type Id, listOf } from '@/store/records'
import { settled } from '@/store/settled'
import { store } from '@/store/store'
import { footerAction } from './registration'

const NOT_FOR_MEMBER = 80100
const SHOWN_WORKS = 4

/** One competition, with what the member does about taking part. */
export function useMatchDetail(id: Id) {
  const matchDetail = shallowRef<CompetitionRecord>()
  const statusLoad = ref<LoadStatus>('loadingDetail')
  const matchWorks = shallowRef<WorksRecord[]>([])
  const worksCount = ref(0)
  const { isSending, send } = useSending()

  async function load(): Promise<void> {
    const isWanted = latest(matchDetail)
    statusLoad.value = 'loadingDetail'
    try {
      const record = await store.dispatch('getMatchDetail', { id })
      if (isWanted()) matchDetail.value = record
    } catch (failure) {
      if (!isWanted() || failure instanceof SessionOver) return
      const isRefused = Number((failure as HttpFailure).body?.errorCode) === NOT_FOR_MEMBER
      statusLoad.value = isRefused ? 'noPower' : statusAfter(failure)
      if (!matchDetail.value && !isRefused) void toastFailure(failure)
    }
  }

  async function loadWorks(): Promise<void> {
    const wanted = { competitionId: id, page: 1, pageSize: SHOWN_WORKS }
    const works = await store.dispatch('getMatchDetailWorks', wanted).catch(() => undefined)
    if (!works) return
    matchWorks.value = listOf(works)
    worksCount.value = works.recordCount ?? matchWorks.value.length
  }

  const reload = () => Promise.all([load(), loadWorks()])
  void reload()
  onReturn(reload)

  async function change(
    act: () => Promise<unknown>,
    otherwise: string,
    isDone: () => boolean,
  ): Promise<void> {
    await send(async () => {
      await settled(act, async () => {
        await load()
        return isDone()
      })
      await load()
    }, otherwise)
  }

  const isRegistered = () => Number(matchDetail.value?.competitionRegist?.reviewStatus ?? 3) < 2
  const signup = () =>
    change(
      () => store.dispatch('postMatchSignup', { competitionId: id }),
      texts.matchStrings.signupError,
      isRegistered,
    )
  /** Who withdraws by mistake has to be approved anew. */
  async function cancelSignup(): Promise<void> {
    const { confirm, cancelSignupError } = texts.matchStrings
    const message = texts.engagementStrings.works.withdrawAsk
    const cancel = texts.componentsStrings.componentsCancel
    if ((await messageBox({ message, cancel, confirm })) !== 'confirm') return
    await change(
      () => store.dispatch('getCancelMatchSignup', { competitionId: id }),
      cancelSignupError,
      () => !isRegistered(),
    )
  }

  function uploadFile() {
    const { tips, uploadTips, iKnow } = texts.matchStrings
    return messageBox({ title: tips, message: uploadTips, confirm: iKnow })
  }

  const acts = { uploadWork: uploadFile, signup, signupAgain: signup, cancelSignup }
  return {
    matchDetail,
    statusLoad,
    load: reload,
    matchWorks,
    worksCount,
    isSending,
    action: computed(() => matchDetail.value && footerAction(matchDetail.value)),
    /** A deadline may have passed since the button was drawn. */
    act(): void {
      const action = matchDetail.value && footerAction(matchDetail.value)
      if (action && action !== 'signupEnd') void acts[action]()
      else matchDetail.value = matchDetail.value && { ...matchDetail.value }
    },
  }
}
