/*
 * Loads one competition with a few of its works and lets the member sign up or withdraw. Each load
 * passes what read brings through registrations.laid, and change notes the new reviewStatus there
 * before it loads again. Action and notice are computed from the record and the server's time, and
 * act runs the function that belongs to the action. Coming back to the screen loads record and
 * works anew.
 */
import { computed } from 'vue'
import { messageBox } from '@/commons/screen/feedback'
import { useSending } from '@/components/form/useSending'
import { useAside } from '@/components/status/useAside'
import { useRecord } from '@/components/status/useRecord'
import { useServerNow } from '@/components/status/useServerNow'
import { onReturn } from '@/components/view/onReturn'
import { texts } from '@/i18n'
import { createOwnDeeds } from '@/store/own/ownDeeds'
import { type Id, listOf } from '@/store/records'
import { settled } from '@/store/settled'
import { store } from '@/store/store'
import type { CompetitionRecord, CompetitionRegist } from '@/store/match/types'
import { footerAction, registrationNotice } from './registration'

const SHOWN_WORKS = 4

/** Compared as one value: a `reviewStatus` of 0, which waits for its review, would look like no registration. */
const registrations = createOwnDeeds<Pick<CompetitionRecord, 'competitionRegist'>>('registration')

/** One competition, with what the member does about taking part. */
export function useMatchDetail(id: Id) {
  // The member count goes to the store with each read, also with the one that change makes to
  // check its act.
  async function read() {
    const record = await store.dispatch('getMatchDetail', { id })
    store.commit('MATCH_SET_MEMBER_COUNT', record)
    return record
  }
  const {
    record: matchDetail,
    status: statusLoad,
    reason,
    load,
  } = useRecord(async () => registrations.laid(id, await read()))

  const { answer: works, load: loadWorks } = useAside(() =>
    store.dispatch('getMatchDetailWorks', { competitionId: id, page: 1, pageSize: SHOWN_WORKS }),
  )
  const matchWorks = computed(() => listOf(works.value))
  const { isSending, send } = useSending()
  const now = useServerNow()
  onReturn(() => Promise.all([load(), loadWorks()]))

  async function change(
    act: () => Promise<unknown>,
    otherwise: string,
    isDone: () => boolean,
    reviewStatus: CompetitionRegist['reviewStatus'],
  ): Promise<void> {
    await send(async () => {
      await settled(act, async () => {
        // The fresh record has to be in matchDetail before isDone runs, because isRegistered looks
        // there and would otherwise judge the old state.
        matchDetail.value = await read()
        return isDone()
      })
      // Noted before load, so that registrations.laid can already work with the new status. If
      // settled throws, neither line runs.
      registrations.note(id, { competitionRegist: { reviewStatus } })
      await load()
    }, otherwise)
  }

  // Without a registration the 3 of a withdrawn one stands in and gives false, as does a rejected
  // one with 2; 0 and 1 give true.
  const isRegistered = () => (matchDetail.value?.competitionRegist?.reviewStatus ?? 3) < 2
  const signup = () =>
    change(
      () => store.dispatch('postMatchSignup', { competitionId: id }),
      texts.matchStrings.signupError,
      isRegistered,
      0,
    )
  /** Who withdraws by mistake has to be approved anew. */
  async function cancelSignup(): Promise<void> {
    const { confirm, cancelSignupError } = texts.matchStrings
    const message = texts.engagementStrings.works.withdrawAsk
    const cancel = texts.componentsStrings.componentsCancel
    // Any other answer ends it here, and nothing is sent.
    if ((await messageBox({ message, cancel, confirm })) !== 'confirm') return
    await change(
      () => store.dispatch('getCancelMatchSignup', { competitionId: id }),
      cancelSignupError,
      () => !isRegistered(),
      3,
    )
  }

  function uploadFile() {
    const { tips, uploadTips, iKnow } = texts.matchStrings
    return messageBox({ title: tips, message: uploadTips, confirm: iKnow })
  }

  // The keys are the values of FooterAction except signupEnd, which act sorts out before it looks
  // here. Signing up again sends the same request as the first time.
  const acts = { uploadWork: uploadFile, signup, signupAgain: signup, cancelSignup }
  return {
    matchDetail,
    statusLoad,
    reason,
    load,
    matchWorks,
    /** Nothing where the back end doesn't count them and there may be more. */
    worksCount: computed(() => {
      const { length } = matchWorks.value
      // Without a recordCount, 3 works give 3, but 4 fill the page and leave the count undefined.
      return works.value?.recordCount ?? (length < SHOWN_WORKS ? length : undefined)
    }),
    isSending,
    notice: computed(() => matchDetail.value && registrationNotice(matchDetail.value, now.value)),
    action: computed(() => matchDetail.value && footerAction(matchDetail.value, now.value)),
    /** A deadline may have passed since the button was drawn. */
    act(): void {
      const action = matchDetail.value && footerAction(matchDetail.value, now.value)
      if (action && action !== 'signupEnd') void acts[action]()
    },
  }
}
