import { computed, onBeforeUnmount, ref, shallowRef } from 'vue'
import { useRouter } from 'vue-router'
import { isVouched } from '@/commons/links/vouched'
import { failureText, toast } from '@/commons/screen/feedback'
import { type HttpFailure, isRefusal } from '@/commons/network/http'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import { type LoadedPaper, questionsOf, toPaper } from '@/store/activity/examPaper'
import type { PaperRequest } from '@/store/activity/examPaperActions'
import { examPath } from '@/store/activity/examVisit'
import type { ExamPaperReply } from '@/store/activity/examTypes'
import { CROWDED, patiently } from '@/store/patience'
import { store } from '@/store/store'
import { takeNews } from './visit'

/** So many ms without an answer are no reason to give up, but to let the learner ask again. */
const SILENT = 20_000

/** Questions that wait for a paper to answer, also those of a screen that was left. A browser has few lines for them. */
let waiting = 0

interface Hooks {
  /** Asked before the paper is; false leaves it alone. */
  mayLoad?: () => Promise<boolean>
  /** Runs before anything of the paper is shown. When it fails, the paper offers to be loaded again. */
  prepare?: (paper: LoadedPaper, exam: ExamPaperReply) => Promise<void>
  onReady?: (exam: ExamPaperReply) => void
}

/** A paper to be answered, seen again or marked. */
export function usePaper(request: PaperRequest, { mayLoad, prepare, onReady }: Hooks = {}) {
  const goBack = useGoBack()
  const router = useRouter()
  const examData = shallowRef<ExamPaperReply>()
  const status = ref<LoadStatus | 'ready'>('loading')
  /** What the learner is being told of this paper, where they have just handed it in. */
  const { words: told, pauses } = takeNews()
  /** The same, as long as its result isn't there yet. */
  const news = ref('')
  let isHere = true
  onBeforeUnmount(() => (isHere = false))

  const ask = () => store.dispatch('getExamPaper', request)
  let loading: Promise<void> | undefined
  let tries = 0
  let isOpening = false
  const isOpen = () => isOpening || status.value === 'ready'

  function load(): Promise<void> {
    if (loading) return loading
    const own = loadOnce(++tries).finally(() => own === loading && (loading = undefined))
    return (loading = own)
  }

  /**
   * Its answer may have got lost, or wait in a busy server's queue: the learner may ask once more, and the first answer
   * opens the paper.
   */
  async function askOpenly(): Promise<ExamPaperReply> {
    waiting += 1
    const timer = setTimeout(
      () => {
        if (isOpen()) return
        loading = undefined
        status.value = 'loadError'
      },
      SILENT * Math.min(waiting, 2),
    )
    return ask().finally(() => {
      clearTimeout(timer)
      waiting -= 1
    })
  }

  async function loadOnce(own: number): Promise<void> {
    const isWanted = () => isHere && own === tries && !isOpen()
    status.value = 'loading'
    try {
      if (mayLoad && !(await mayLoad())) return
    } catch {
      if (isWanted()) status.value = 'loadError'
      return
    }
    if (!isWanted()) return
    let exam: ExamPaperReply
    try {
      exam = await (request.mode === 'answer' ? patiently(askOpenly, isWanted, CROWDED) : ask())
    } catch (failure) {
      if (isWanted()) await refuse(failure)
      return
    }
    if (!isHere || isOpen()) return
    isOpening = true
    status.value = 'loading'
    try {
      const paper = toPaper(exam)
      await prepare?.(paper, exam)
      if (!isHere) return
      show(paper, exam)
      onReady?.(exam)
    } catch (failure) {
      console.warn('paper not shown:', (failure as Error).message)
      status.value = 'loadError'
    } finally {
      isOpening = false
    }
  }

  function show(paper: LoadedPaper, exam: ExamPaperReply): void {
    publish(paper, exam, request.mode)
    examData.value = exam
    news.value = ''
    status.value = questionsOf(paper.lists).length ? 'ready' : 'notDatas'
  }

  /** What is shown stays until its answer comes. */
  async function refresh(): Promise<void> {
    const exam = await ask()
    if (isHere) show(toPaper(exam), exam)
  }

  function showNews(): void {
    news.value = told
    status.value = 'notLoad'
  }

  async function refuse(failure: unknown): Promise<void> {
    store.commit('SET_EXAM_STATUS', 2)
    const { status: code, body } = failure as HttpFailure
    // The end of a session speaks for itself.
    if (code === 401) return
    if (told) return showNews()
    // Where a box lies over the screen, the step back only closes that.
    status.value = 'loadError'
    const { errorCode } = body
    const otherwise = errorCode
      ? `请求失败状态码：${errorCode}`
      : texts.activityStrings.exam.serviceErr
    void toast((await failureText(failure)) || otherwise)
    // An answer that got lost refuses nothing, and the attempt may be running: it can be asked for again here.
    const isRefused = isRefusal(failure) || statusAfter(failure) === 'gone'
    if (!isRefused || !isHere) return
    // Who came by an address that was passed on finds the exam itself.
    const wasSent = request.mode === 'detail' && !isVouched(String(request.examId))
    if (wasSent) void router.replace(examPath(request.examId))
    else goBack()
  }

  if (pauses.first) showNews()
  else void load()
  return {
    /** The exam as the server sent it; there once the status is "ready" or "notDatas". */
    examData,
    status,
    load,
    refresh,
    news,
    pauses,
    lists: computed(() => store.state.exam.questionType),
  }
}

function publish({ lists, titles }: LoadedPaper, exam: ExamPaperReply, mode: PaperRequest['mode']) {
  store.commit('SET_SHOWANSWER_RULE', exam.showAnswerRule)
  store.commit('SET_EXAM_ISSHOWPARSING', exam.showAnswerRule === 1)
  store.commit('SET_PAPER_SHOWRULE', exam.paperShowRule === 2 ? 1 : 0)
  store.commit('SET_QUESTION_TITLE', titles)
  store.commit('SET_QUESTION_TYPE', lists)
  store.commit('SET_EXAM_RECORD_ID', exam.examRecord.id)
  store.commit('SET_EXAM_MARKPAPER', mode === 'mark')
  store.commit('SET_EXAM_TYPE', mode === 'detail' || mode === 'records')
}
