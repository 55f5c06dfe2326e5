/*
 * Loads the approval that the route names and offers at most one action on it, to decide or to
 * revoke. `read` joins its description with its place in the member's lists, and `isDeciding` and
 * `submit` follow from that record alone. Both actions send through `settled` with a check that
 * reads the record anew and looks there for the change. A failure is then passed on as it is, or
 * replaced by `changed()` where the approval has moved on meanwhile. After a success the list in
 * the store is told first, then the screen goes back or loads again.
 */
import { computed } from 'vue'
import { HeldBack, messageBox, toast } from '@/commons/screen/feedback'
import { SessionOver } from '@/commons/network/http'
import { knownMemberId } from '@/commons/session/memberKnown'
import { signedInMember } from '@/commons/session/signedInMember'
import { useKeptForm } from '@/components/form/useKeptForm'
import { useSending } from '@/components/form/useSending'
import { useAside } from '@/components/status/useAside'
import { useRecord } from '@/components/status/useRecord'
import { onReturn } from '@/components/view/onReturn'
import { useGoBack } from '@/components/view/useGoBack'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import { texts } from '@/i18n'
import type { ApprovalStatus } from '@/store/profile/approvalActions'
import { allPages } from '@/store/allPages'
import { type Id, listOf, sameId } from '@/store/records'
import { settled } from '@/store/settled'
import { store } from '@/store/store'

/**
 * This and `REJECTED` also stand for one person's `confirmResult`, which `isDecided` compares.
 */
const AGREED = 1
const REJECTED = 0
const REVOKED = 2
const UNDER_WAY = 4
/** Refused, agreed or revoked. */
const isOver = (status: number) => status <= REVOKED

interface Opinion {
  comment: string
  isRefused: boolean
}

/** One approval: its record, and what this member may do with it. */
export function useApproval() {
  const route = useOwnRoute()
  const goBack = useGoBack()
  const id = computed(() => String(route.value.params.id))

  /** A link may name the approval alone: the member's own lists tell the rest. */
  async function findPlace(): Promise<{ type: string; businessId: string }> {
    const { type, businessId } = route.value.query
    if (type && businessId) return { type: String(type), businessId: String(businessId) }
    const userId = await knownMemberId()
    // The first list that has the approval wins. With `unApproved` in front, a member who both
    // started it and has to decide on it is offered the decision, not the revoking.
    for (const list of ['unApproved', 'orginal', 'approved']) {
      const rows = await allPages((wanted) =>
        store.dispatch('getUserApprovalList', { ...wanted, userId, type: list }),
      )
      const row = rows.find((one) => sameId(one.id, id.value))
      if (row) return { type: list, businessId: String(row.businessId) }
    }
    // An empty type matches neither action, so `submit` stays undefined and the approval can only
    // be read.
    return { type: '', businessId: '' }
  }

  async function read() {
    const [desc, place] = await Promise.all([
      store.dispatch('getApprovalDesc', id.value),
      findPlace(),
    ])
    return { ...place, desc }
  }
  const { record, status, reason, load } = useRecord(read)
  onReturn(load)
  const desc = computed(() => record.value?.desc)
  // What it is about may have been withdrawn meanwhile, and still waits for a decision.
  const { answer: published } = useAside(
    async () => (await store.dispatch('getPublished', [record.value!.businessId]))[0],
    { of: () => record.value?.businessId || undefined },
  )
  const approvalInfo = computed(() => published.value ?? undefined)

  /** Kept together: a refusal that comes back as a yes would publish what its opinion speaks against. */
  const opinion = useKeptForm('approval', () => [id.value], { comment: '', isRefused: false })
  const recall = useSending()
  const isDeciding = computed(
    () =>
      record.value?.type === 'unApproved' && desc.value !== undefined && !isOver(desc.value.status),
  )
  // The last node with a task counts: of nodes with the tasks 7, 8 and none, this is the one with
  // 8.
  const task = computed(() => listOf(desc.value?.nodes).findLast(({ taskId }) => taskId))

  /** The list behind this screen may be of another tab, or not there at all. */
  function tellList(update: { type: 1; status: ApprovalStatus } | { type: 2 }): void {
    const index = store.state.profile.approvalsList.findIndex((row) => sameId(row.id, id.value))
    if (index >= 0) void store.dispatch('udpateApprovalsListStatus', { ...update, index })
  }

  // Built at each call, so that its words come from the texts as they are at that moment.
  const changed = () => new HeldBack(texts.profileStrings.myApproval.prompt)

  function isDecided(taskId: Id, { comment, isRefused }: Opinion): boolean {
    const step = listOf(desc.value?.nodes).find((one) => sameId(one.taskId ?? undefined, taskId))
    const result = isRefused ? REJECTED : AGREED
    // Name, result and opinion must all match within this task's step. A missing comment equals an
    // empty opinion, and `given` has to be the trimmed text that was sent, or the decision
    // wouldn't be recognised.
    return listOf(step?.userCurrent).some(
      (one) =>
        one.userName === signedInMember()?.fullName &&
        one.confirmResult === result &&
        (one.comment ?? '') === comment,
    )
  }

  async function decide(taskId: Id, given: Opinion): Promise<void> {
    // The task may have ended since the record was read. Then nothing is sent, and the record is
    // loaded first so that the screen shows the new state along with the message.
    if (!(await store.dispatch('ifExistTask', taskId))) {
      await load()
      throw changed()
    }
    const { comment, isRefused } = given
    const decision = { id: id.value, taskId, isAgreed: !isRefused, comment }
    try {
      await settled(
        () => store.dispatch('approvalOperate', decision),
        async () => {
          // Has to be assigned before the check, as `isDecided` reads `desc`, which is computed
          // from `record`.
          record.value = await read()
          return isDecided(taskId, given)
        },
      )
    } catch (failure) {
      // Passed on before the next request, which would need the session too.
      if (failure instanceof SessionOver) throw failure
      // Somebody else was faster.
      throw (await store.dispatch('ifExistTask', taskId)) ? failure : changed()
    }
  }

  async function approve(): Promise<void> {
    const { submitSuccess, submitFailed, prompt } = texts.profileStrings.myApproval
    const taskId = task.value?.taskId
    if (!taskId) return toast(prompt)
    const isSent = await opinion.send(
      ({ comment, isRefused }) => decide(taskId, { comment: comment.trim(), isRefused }),
      submitFailed,
    )
    // After a failed sending the member stays here, and the list isn't told of a decision.
    if (!isSent) return
    tellList({ type: 2 })
    void toast(submitSuccess)
    goBack()
  }

  async function revoke(): Promise<void> {
    const {
      cancelTitle: title,
      cancelTitleMessage: message,
      ...words
    } = texts.profileStrings.myApproval
    const cancel = texts.componentsStrings.componentsCancel
    if ((await messageBox({ title, message, cancel })) !== 'confirm') return
    const isRevoked = await recall.send(async () => {
      try {
        await settled(
          () => store.dispatch('approvalRevoke', id.value),
          async () => {
            record.value = await read()
            return desc.value?.status === REVOKED
          },
        )
      } catch (failure) {
        // A session that is over says nothing about the approval, so it isn't judged by the status
        // below.
        if (failure instanceof SessionOver) throw failure
        // Still under way means that the revoking itself failed. If the record couldn't be read
        // anew either, `desc` is the earlier one, and its status 4 leads to the same failure.
        throw desc.value?.status === UNDER_WAY ? failure : changed()
      }
    }, words.submitFailed)
    if (!isRevoked) return
    tellList({ type: 1, status: REVOKED })
    void toast(words.submitSuccess)
    // Once the record comes back with status 2, `submit` has no action left to offer.
    await load()
  }

  return {
    isDeciding,
    businessId: computed(() => record.value?.businessId ?? ''),
    desc,
    approvalInfo,
    status,
    reason,
    load,
    opinion,
    /** What the button at the foot does, if there is one. */
    submit: computed(() => {
      // Hands out the function itself, for the button to call; deciding goes before revoking.
      if (isDeciding.value) return approve
      return record.value?.type === 'orginal' && desc.value?.status === UNDER_WAY
        ? revoke
        : undefined
    }),
    isSending: computed(() => opinion.isSending.value || recall.isSending.value),
  }
}
