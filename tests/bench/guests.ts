import { type Component, createApp, watch } from 'vue'
import { RouterView, createMemoryHistory, createRouter } from 'vue-router'
import type { ExamPaperReply, ExamPwdRequest } from '@/store/activity/examTypes'
import type { Kind, Server } from './busyServer'
import { EXAM, createPhone } from './crowdPhone'

const SECOND = 1000
const MINUTE = 60 * SECOND
export const LIVE = 'live-6'
const CODE = '246810'

/** What became of a member who waited for something to begin. */
export interface Guest {
  id: string
  /** When they were in. */
  inAt: number
  /** How often they had to ask again themselves. */
  taps: number
}

/** They look at the screen, and read what it says before they tap. */
const readingTime = () => (1 + 3 * Math.random()) * SECOND

const screen = (setup: () => void): Component => ({ setup: () => (setup(), () => null) })

/** Somebody waits on the exam's own screen, and opens the paper as soon as that offers it. */
export async function awaitExam(
  server: Server,
  id: string,
  opening: number,
  kind: Kind,
): Promise<Guest> {
  const { answerPaper } = await createPhone(server, id, opening + 30 * MINUTE, kind)
  const { useExamBasic } = await import('@/pages/activity/exam/basic/useExamBasic')
  const { usePaper } = await import('@/pages/activity/exam/paper/usePaper')
  const { rootVm } = await import('@/commons/session/setVm')
  const { store } = await import('@/store/store')
  const guest: Guest = { id, inAt: Infinity, taps: 0 }

  /** As the box that asks for the code. */
  async function typeCode(asked: ExamPwdRequest): Promise<void> {
    const codes = { accessSecret: CODE, personalCode: '', needCheckPersonalCode: 0 } as const
    if (await store.dispatch('check_exam_code', { examId: EXAM, ...codes }))
      return void rootVm.$router.push(asked.link)
    guest.taps += 1
    setTimeout(() => void typeCode(asked), readingTime())
  }

  const ownScreen = screen(() => {
    const { offer, gotoExam } = useExamBasic()
    const isOpen = () => [0, 5].includes(offer.value?.code ?? -1)
    watch(isOpen, (is) => is && setTimeout(() => void gotoExam(1), readingTime()))
    watch(
      () => store.getters.examPwdResult,
      (asked) => asked && void typeCode(asked),
    )
  })
  const paper = screen(() => {
    const prepare = async (_: unknown, exam: ExamPaperReply) => void (await answerPaper(exam))
    const { status, load } = usePaper({ mode: 'answer', examId: EXAM }, { prepare })
    watch(status, (now) => {
      if (now === 'ready') guest.inAt = Date.now()
      if (now !== 'loadError') return
      guest.taps += 1
      setTimeout(() => void load(), readingTime())
    })
  })
  await openScreens(
    {
      'activity-basic-exam': [`/basic/:id`, ownScreen],
      'activity-exam': ['/paper/:type/:id', paper],
    },
    `/basic/${EXAM}`,
  )
  return guest
}

/** The same where the exam asks for a code. */
export const awaitGuardedExam: typeof awaitExam = (server, ...more) => {
  server.exam.plans.find(({ id }) => id === EXAM)!.accessSecret = CODE
  return awaitExam(server, ...more)
}

/** Somebody waits on the screen of a live session. */
export async function awaitLive(
  server: Server,
  id: string,
  opening: number,
  kind: Kind,
): Promise<Guest> {
  await createPhone(server, id, opening, kind)
  const { useLiveSession } = await import('@/pages/activity/gensee/session/useLiveSession')
  const { useFreshStatus } = await import('@/pages/activity/gensee/session/useFreshStatus')
  const guest: Guest = { id, inAt: Infinity, taps: 0 }

  const room = screen(() => {
    const entered = { id: LIVE, uid: id, isLecturer: false, supplyType: 2, playTerminal: 0 }
    const session = useLiveSession({ ...entered, isSpectator: false })
    useFreshStatus(session, () => true)
    const isOpen = () => session.gensee?.status === 2
    watch(isOpen, (is) => is && (guest.inAt = Math.min(guest.inAt, Date.now())))
  })
  await openScreens({ live: ['/live', room] }, '/live')
  return guest
}

async function openScreens(
  screens: Record<string, [path: string, component: Component]>,
  first: string,
): Promise<void> {
  const { setVm } = await import('@/commons/session/setVm')
  const { store } = await import('@/store/store')
  const { fetchActions } = await import('@/store/lazily')
  // What is fetched later would be that of the next phone.
  await import('@/store/screenModules')
  await fetchActions()
  store.state.login.isLogin = true
  const routes = Object.entries(screens).map(([name, [path, component]]) => ({
    name,
    path,
    component,
  }))
  const router = createRouter({ history: createMemoryHistory(), routes })
  setVm({ $store: store, $router: router })
  await router.push(first)
  createApp(RouterView).use(router).mount(document.createElement('div'))
}
