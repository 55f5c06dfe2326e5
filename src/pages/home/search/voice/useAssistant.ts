/*
 * Carries a spoken or typed query to the dialogue service and turns the reply into the page to
 * show. A query runs from ask through interpret and say to follow, which sets voicepage and fills
 * the list, the options or the dialogue that belongs to it. The counter turn ties these steps
 * together: each new query or drop raises it, and answers of an earlier turn then change nothing
 * on the page.
 */
import { ref } from 'vue'
import { toastLoadFailure } from '@/commons/screen/feedback'
import type { HttpFailure } from '@/commons/network/http'
import type { AssistantReply, Resources } from '@/store/home/searchTypes'
import { store } from '@/store/store'

export interface Message {
  /** 1: the member, 2: the assistant. */
  Belong: 1 | 2
  text: string
}

export const LISTENING = 1
export const CHOOSING = 2
export const RESULTS = 3

/** The protocol of the dialogue service: what is asked there, and where its reply leads. */
export function useAssistant() {
  const voicepage = ref(LISTENING)
  const searchText = ref('')
  const dialogue = ref<Message[]>([])
  const selectItem = ref<{ option: string; show: 0 | 1 }[]>([])
  const list = ref<Resources>({})
  const isThinking = ref(false)

  // One id per call of useAssistant, sent with each query; forget leaves it as it is.
  const sessionId = `${Date.now()}-${Math.random().toString(36).slice(2)}`
  let token: Promise<string> | undefined
  let turn = 0

  /** Asked anew in each run of the app. */
  function getToken(): Promise<string> {
    // The promise itself is kept, so queries asked at the same time share one request. A failed
    // request clears it, or else every later query would get the same failure.
    token ??= store.dispatch('getAccessToken').then(({ accessToken }) => accessToken)
    token.catch(() => (token = undefined))
    return token
  }

  const say = async (query: string): Promise<AssistantReply> =>
    store.dispatch('unitService', { query, sessionId, accessToken: await getToken() })

  async function interpret(query: string, isCurrent: () => boolean): Promise<void> {
    const reply = await say(query).catch((failure: HttpFailure) => {
      // Tokens end; a new one may be taken.
      if (!(failure.status >= 400 && failure.status < 500)) throw failure
      // Without this the second try would send the refused token again. There is one repeat only;
      // if that fails too, the failure goes on to ask.
      token = undefined
      return say(query)
    })
    if (isCurrent()) await follow(reply, query, isCurrent)
  }

  async function follow(reply: AssistantReply, said: string, isCurrent: () => boolean) {
    if (reply.action === 'search') {
      const found = await store.dispatch('voicerequset', { query: reply.query })
      if (!isCurrent()) return
      list.value = found ?? {}
      voicepage.value = RESULTS
    } else if (reply.action === 'choose') {
      // The first option starts as the marked one: three options get show 1, 0 and 0.
      selectItem.value = reply.options.map((option, place) => ({ option, show: place ? 0 : 1 }))
      voicepage.value = CHOOSING
    } else {
      dialogue.value.push({ Belong: 1, text: said }, { Belong: 2, text: reply.text })
      voicepage.value = LISTENING
    }
  }

  /** A failure leaves the page as it was. */
  async function ask(query: string): Promise<void> {
    const own = ++turn
    const isCurrent = () => own === turn
    searchText.value = query
    isThinking.value = true
    try {
      await interpret(query, isCurrent)
    } catch (failure) {
      if (isCurrent()) void toastLoadFailure(failure)
    } finally {
      // An overtaken query must not switch off the sign of the newer one that is still running.
      if (isCurrent()) isThinking.value = false
    }
  }

  function selectSemantics(chosen: { option: string }): void {
    // Compared by identity, so chosen has to be an entry taken from selectItem; an equal copy
    // would leave all of them unmarked.
    for (const one of selectItem.value) one.show = one === chosen ? 1 : 0
    void ask(chosen.option)
  }

  /** What is still on its way is not waited for any more. */
  function drop(): void {
    turn += 1
    isThinking.value = false
  }

  function searchTextClearFn(): void {
    drop()
    searchText.value = ''
    selectItem.value = []
    voicepage.value = LISTENING
  }

  // Goes further than searchTextClearFn, which keeps the dialogue, the results and the token.
  function forget(): void {
    searchTextClearFn()
    dialogue.value = []
    list.value = {}
    token = undefined
  }

  return {
    voicepage,
    searchText,
    dialogue,
    selectItem,
    list,
    isThinking,
    ask,
    selectSemantics,
    drop,
    searchTextClearFn,
    forget,
  }
}
