import { createApp, ref } from 'vue'
import { vi } from 'vitest'
import type { MemberAsk } from '../../demo/kernel/kernel'
import { inRowsOf } from '../disk'
import type { Sender } from '@/commons/keeping/outbox'
import type { ExamPaperReply } from '@/store/activity/examTypes'
import type { Kind, Server } from './busyServer'

const SECOND = 1000
const MINUTE = 60 * SECOND
export const EXAM = 'exam-4'

/** A phone has its own modules, storage and session. Resolves with what opens and answers the paper there. */
export async function createPhone(server: Server, id: string, end: number, { isLineOpen }: Kind) {
  const member = { id, name: id } as MemberAsk['member']
  vi.resetModules()
  vi.doMock('@/commons/keeping/rows', () => ({ inRows: inRowsOf(new Map()) }))
  let sender: Promise<Sender>
  vi.doMock('@/commons/keeping/outbox', async (load) => {
    const { createLine } = await load<typeof import('@/commons/keeping/outbox')>()
    const line = createLine(() => sender)
    return { createLine, sendKept: () => void line() }
  })
  const { rootVm } = await import('@/commons/session/setVm')
  const session = { $store: { state: { login: { isLogin: true } } } }
  Object.assign(rootVm, session, { global: { currentUser: member } })
  const { configureHttp } = await import('@/commons/network/http')
  configureHttp({
    root: 'https://learn.example.com/',
    intercept: (request, send) =>
      send({ ...request, carrier: (url, init) => server.fetch(member, url, init) }),
  })
  const { getExamPaper } = await import('@/store/activity/examPaperActions')
  const { questionsOf, toPaper } = await import('@/store/activity/examPaper')
  const { sendKept } = await import('@/commons/keeping/outbox')
  const { handIn, openAttemptOf } = await import('@/pages/activity/exam/paper/attemptOnScreen')
  const { keepInTouch } = await import('@/pages/activity/exam/paper/keepInTouch')
  const { noteNews, takeNews } = await import('@/pages/activity/exam/paper/visit')
  const { useAskingAgain } = await import('@/pages/activity/exam/paper/useAskingAgain')
  sender = import('@/store/activity/answers/examSender').then(({ sendExams }) => sendExams)
  await sender

  /** As its screen does, which takes the paper's place. */
  function showResult(taken?: number): void {
    noteNews('', taken)
    const { pauses } = takeNews()
    const isMissing = ref(true)
    const ask = async () => {
      await getExamPaper(undefined, { mode: 'detail', examId: EXAM })
      isMissing.value = false
    }
    const setup = () => {
      useAskingAgain(() => isMissing.value, ask, pauses)
      return () => null
    }
    createApp({ setup }).mount(document.createElement('div'))
    if (!pauses.first) void ask().catch(() => {})
  }

  async function answerPaper(exam: ExamPaperReply) {
    const questions = questionsOf(toPaper(exam).lists)
    const { attempt } = await openAttemptOf(EXAM, exam, questions)
    const openSince = performance.now()
    attempt.show({
      inUse: () => [],
      now: () => Date.now(),
      onMoved() {},
      onOther() {},
      onOutcome: ({ end, taken }) => void (end === 'done' && showResult(taken)),
      lineOpenSince: async () => (isLineOpen ? openSince : undefined),
    })
    sendKept()
    const touch = keepInTouch(attempt)
    if (isLineOpen) touch.askForEnd()
    setTimeout(touch.saveLast, end - MINUTE - Date.now())
    const isOpen = () => attempt.handInState === 'open'
    setTimeout(() => isOpen() && void handIn(attempt, 'time'), end - Date.now())

    const choices = questions.filter(({ subs, type }) => !subs && type === 1)
    function answer(): void {
      if (!isOpen()) return
      const { id } = choices[Math.floor(Math.random() * choices.length)]!
      void attempt.give(id, String(Math.floor(4 * Math.random())))
      setTimeout(answer, (10 + 60 * Math.random()) * SECOND)
    }
    setTimeout(answer, MINUTE * Math.random())
    return attempt
  }
  const ask = () => getExamPaper(undefined, { mode: 'answer', examId: EXAM })
  return { openPaper: async () => answerPaper(await ask()), answerPaper }
}
