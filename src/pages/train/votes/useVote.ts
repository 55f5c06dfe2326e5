import { computed, reactive, ref, shallowRef } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { isRefusal } from '@/commons/network/http'
import { HeldBack, toast } from '@/commons/screen/feedback'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { useKeptForm } from '@/components/form/useKeptForm'
import { stillOffered } from '@/components/question/stillOffered'
import { texts } from '@/i18n'
import { listOf } from '@/store/records'
import type { VoteOption, VotePaper, VoteQuestion } from '@/store/profile/vote/voteActions'
import { staying } from '@/store/staying'
import { settled } from '@/store/settled'
import { store } from '@/store/store'

/** With what the member has chosen; whoever didn't vote may have no record. */
const readResult = (wanted: { voteId: string }) =>
  store
    .dispatch('getUserRecordDetail', wanted)
    .catch((failure: unknown) =>
      isRefusal(failure) ? store.dispatch('getsummaryDetail', wanted) : Promise.reject(failure),
    )

/** With what it answers: whoever writes a vote anew gives its questions and options their ids and keys anew. */
interface Given {
  chosen: string[]
  content: string
  options: VoteOption[]
}
/** Older versions of the client have kept the keys alone. */
type Answers = Record<string, Given | string[]>

function chosenFor({ id, content, questionAttrs }: VoteQuestion, kept: Answers): string[] {
  const own = kept[String(id)] ?? []
  const isOf = (one: Given | string[]): one is Given => 'content' in one && one.content === content
  const before = [own, ...Object.values(kept)].find(isOf)
  if (before) return stillOffered(before.chosen, questionAttrs, before.options)!
  return Array.isArray(own) ? stillOffered(own, questionAttrs)! : []
}

/** A vote to answer, or with its figures. */
export function useVote() {
  const { params, query } = useRoute()
  const router = useRouter()
  const isHere = staying()
  const id = String(params.id)
  const isResult = params.type === 'result'
  const paper = shallowRef<VotePaper>()
  const status = ref<LoadStatus>('loadingDetail')
  const { form, isSending, send, discard } = useKeptForm('class vote', () => [id], {
    answers: {} as Answers,
  })
  const data = computed(() => listOf(paper.value?.questions))

  /** The trainees are asked: whoever heads the class or teaches in it sees what they say. */
  const isStaff = async () =>
    Boolean(query.classId) &&
    store.dispatch('isClassStaff', String(query.classId)).catch(() => false)

  async function load(): Promise<void> {
    status.value = 'loadingDetail'
    try {
      const wanted = { voteId: id }
      if (!isResult && (await isStaff())) return await showResult()
      paper.value = await (isResult
        ? readResult(wanted)
        : store.dispatch('getanswerQuestion', wanted))
    } catch (failure) {
      status.value = statusAfter(failure)
      // Its author has taken it back.
      if (isRefusal(failure)) paper.value = undefined
      return
    }
    // On another device, or by a sending whose reply got lost.
    const isAnswered = data.value.some(({ answer }) => answer)
    if (!isAnswered || isResult) return
    discard()
    await showResult()
  }

  const answerOf = (question: VoteQuestion): string[] =>
    isResult
      ? (question.answer ?? '').split(',').filter(Boolean)
      : chosenFor(question, form.answers)

  function changeEvent(question: VoteQuestion, name: string): void {
    const chosen = answerOf(question)
    const most = question.maxChoice ?? 0
    let next = [name]
    if (question.type !== 1) {
      next = chosen.includes(name) ? chosen.filter((one) => one !== name) : [...chosen, name]
      if (most && next.length > most) {
        return void toast(texts.trainStrings.more.most.replace('{0}', String(most)))
      }
    }
    form.answers = Object.fromEntries(
      data.value.map((one) => {
        const { id: of, content, questionAttrs: options } = one
        return [of, { chosen: of === question.id ? next : answerOf(one), content, options }]
      }),
    )
  }

  async function showResult(): Promise<void> {
    if (isHere()) await router.replace({ name: 'classVoteDetail', params: { type: 'result', id } })
  }

  /** Says which question has no answer yet. */
  function missing(): string {
    const open = data.value.findIndex((question) => !answerOf(question).length)
    return open < 0 ? '' : texts.trainStrings.more.unanswered.replace('{0}', String(open + 1))
  }

  async function post(): Promise<void> {
    // Its author may have moved or changed options since it was opened, and their keys with them.
    paper.value = await store.dispatch('getanswerQuestion', { voteId: id })
    if (missing()) throw new HeldBack(missing())
    const answers = Object.fromEntries(data.value.map((one) => [one.id, answerOf(one)]))
    const isStored = async () =>
      listOf((await store.dispatch('getanswerQuestion', { voteId: id })).questions).every(
        ({ id: question, answer }) =>
          (answer ?? '').split(',').toSorted().join() ===
          [...(answers[question] ?? [])].toSorted().join(),
      )
    await settled(
      () => store.dispatch('postSubmitVote', { voteId: id, answers: JSON.stringify(answers) }),
      isStored,
    )
  }

  async function commonSubmit(): Promise<void> {
    if (missing()) return toast(missing())
    const isSent = await send(post, texts.trainStrings.more.unsent)
    await (isSent ? showResult() : load())
  }

  void load()
  return reactive({
    paper,
    data,
    status,
    isResult,
    isSending,
    load,
    answerOf,
    changeEvent,
    commonSubmit,
  })
}
