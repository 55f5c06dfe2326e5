import { type VNode, h } from 'vue'
import { loadTexts, texts } from '@/i18n'
import {
  HttpFailure,
  NotArrived,
  PageOver,
  SessionOver,
  UnknownOutcome,
  isNotNow,
} from '../network/http'
import { heightAboveKeyboard } from './aboveKeyboard'
import { layOver } from './layers'
import { isSecondTap } from './secondTap'

/** Lasts, because screen readers announce only what changes within a region that they know. */
const announced = document.createElement('div')
announced.setAttribute('role', 'status')
document.body.append(announced)

let readUntil = 0
/** So long, in ms, does the latest one still stand: another one would take its place. */
export const toastLeft = (): number => readUntil - performance.now()

/** Short words, at the bottom of the screen unless said otherwise. */
export async function toast(
  message: string,
  duration = 2000,
  position: 'middle' | 'bottom' = 'bottom',
): Promise<void> {
  if (!message) return
  const { showToast } = await import('vant/es/toast')
  const room = heightAboveKeyboard()
  // In the middle of what the keyboard leaves in sight, which may be less than the upper half of the page.
  const style = room ? { top: `${window.visualViewport!.offsetTop + room / 2}px` } : undefined
  // The kit makes a dialog of it, and a stop for the Tab key.
  const attributes = { role: undefined, tabindex: undefined, style }
  readUntil = performance.now() + duration
  showToast({
    message,
    // The kit starts its clock anew only if something about the toast changes.
    duration: duration + Math.random(),
    position: room ? 'middle' : position,
    teleport: announced,
    ...attributes,
  })
}

export interface MessageBox {
  title?: string
  /** What the organisation has written about this, as markup. It stands above the message. */
  notes?: string | null | undefined
  message?: string
  /** The message is markup. */
  html?: boolean
  /** Text of the confirm button; false leaves the button out. */
  confirm?: string | false
  /** Offers a way out beside the confirm button. */
  cancel?: string
  /** The button that stands out, where it isn't the confirm button. */
  main?: 'cancel'
  /** Leads elsewhere from beneath the message, and closes the box. */
  more?: { text: string; open: () => void }
  /** A tap beside the box closes it. */
  closesOutside?: boolean
  /** Concerns the member, not the screen: it outlives a change of screen. */
  lasts?: boolean
  /** Only its own buttons close it. */
  needsAnswer?: boolean
}

/** "closed": by a tap beside the box, by Back, Escape or another navigation. */
export type BoxAnswer = 'confirm' | 'cancel' | 'closed'

interface OpenBox {
  box: MessageBox
  answer(answer: BoxAnswer): void
  isAnswered: boolean
  /** Off the layers over the screen. */
  takeOff(): void
}

let waiting: OpenBox[] = []
let shown: OpenBox | undefined

/** A box that waits for an answer. Boxes show one after the other. */
export function messageBox(box: MessageBox): Promise<BoxAnswer> {
  const isAsked = [shown, ...waiting].some(
    (open) =>
      open && !open.isAnswered && open.box.title === box.title && open.box.message === box.message,
  )
  // The second tap of an impatient member.
  if (isAsked) return Promise.resolve('closed')
  return new Promise((resolve) => {
    const open: OpenBox = {
      box,
      isAnswered: false,
      takeOff() {},
      answer(answer) {
        open.isAnswered = true
        // What follows the answer may be a step back, which must not meet the box again.
        open.takeOff()
        resolve(answer)
      },
    }
    waiting.push(open)
    void showNext()
  })
}

async function showNext(): Promise<void> {
  const next = shown ? undefined : waiting.shift()
  if (!next) return
  shown = next
  const { box, answer } = next
  const over = () => {
    answer('closed')
    if (shown === next) shown = undefined
    void showNext()
  }
  const leave = () => {
    answer('closed')
    void import('vant/es/dialog').then(({ closeDialog }) => closeDialog())
    box.more!.open()
  }
  const loaded = await Promise.all([import('vant/es/dialog'), messageOf(box, leave)]).catch(
    () => undefined,
  )
  // Closed before its code arrived, or without a network.
  if (!loaded || next.isAnswered) return over()
  const [kit, message] = loaded
  next.takeOff = layOver({
    lasts: box.lasts,
    close() {
      if (box.needsAnswer) return
      answer('closed')
      kit.closeDialog()
    },
  })
  // Neither a tap outside nor a closing by hand reaches the dialog's own promise.
  const closed = { onClosed: over }
  const dialog = kit.showDialog({
    title: box.title,
    message,
    showConfirmButton: box.confirm !== false,
    confirmButtonText: box.confirm || texts.componentsStrings.componentsResult,
    showCancelButton: box.cancel !== undefined,
    cancelButtonText: box.cancel,
    ...(box.main && { cancelButtonColor: 'var(--c-accent)', confirmButtonColor: 'var(--c-text)' }),
    closeOnClickOverlay: box.closesOutside ?? false,
    closeOnPopstate: false,
    // It appears in its place: a button that still moves slips away from under the finger.
    transition: 'van-fade',
    beforeClose: (action) => {
      // A double tap asks; it doesn't answer.
      if (box.cancel !== undefined && isSecondTap()) return false
      answer(action === 'confirm' || action === 'cancel' ? action : 'closed')
      return true
    },
    ...closed,
  })
  dialog.catch(() => {})
}

async function messageOf(
  { notes, message = '', html, more }: MessageBox,
  leave: () => void,
): Promise<string | (() => VNode[])> {
  if (!html && !more && !notes) return message
  const text = (html || notes) && (await import('@/components/text/OrganisationText.vue')).default
  const link = { type: 'button', class: 'box-rec', onClick: leave }
  return () => [
    ...(text && notes
      ? [h(text, { html: notes, box: true, style: { marginBottom: 'var(--s-2)' } })]
      : []),
    text && html ? h(text, { html: message }) : h('span', message),
    ...(more ? [h('button', link, more.text)] : []),
  ]
}

/** What the screen that is being left has asked needs no answer any more. */
export function closeMessageBox(): void {
  const left = waiting.filter(({ box }) => !box.lasts)
  waiting = waiting.filter(({ box }) => box.lasts)
  for (const { answer } of left) answer('closed')
  if (!shown || shown.box.lasts) return
  shown.answer('closed')
  void import('vant/es/dialog').then(({ closeDialog }) => closeDialog()).catch(() => {})
}

/** Why nothing is sent now, in words for the member. */
export class HeldBack extends Error {}

/** The same where they know: it was said in another way, or they chose it. */
export class KnownReason extends HeldBack {
  constructor() {
    super('')
  }
}

/** The code that only says that it failed. */
const FAILED = 2

/** What a failed request says in the member's language; nothing for a code without a text. */
export async function failureText(failure: unknown): Promise<string> {
  if (!(failure instanceof HttpFailure)) return ''
  if (failure instanceof PageOver) return texts.commonsStrings.needsFreshPage
  const isUnknown = failure instanceof UnknownOutcome
  if (failure.status === 0 && !isUnknown) return texts.commonsStrings.wifiSlowSpeed
  const code = failure.body.errorCode
  const isBusy = isNotNow(failure)
  if (code === undefined && !isUnknown && !isBusy && !failure.isOfWords) return ''
  try {
    await loadTexts()
  } catch {
    return texts.commonsStrings.wifiSlowSpeed
  }
  if (failure instanceof NotArrived) return texts.sharedStrings.notArrived
  if (isUnknown) return texts.sharedStrings.outcomeUnknown
  if (failure.isOfWords) return texts.sharedStrings.keptBack
  if (isBusy && Number(code) === FAILED) return texts.sharedStrings.busyNow
  return texts.errorCodeStrings[String(code)] ?? (isBusy ? texts.sharedStrings.busyNow : '')
}

/** The common road of a failure: its text as a toast, or `otherwise` where the code has none. */
export async function toastFailure(
  failure: unknown,
  otherwise = '',
  duration?: number,
): Promise<void> {
  if (failure instanceof SessionOver || failure instanceof PageOver) return
  if (failure instanceof HeldBack) return toast(failure.message)
  if (failure instanceof HttpFailure && failure.isTold) return
  const time = (failure as Partial<HttpFailure> | undefined)?.isOfWords ? 4000 : duration
  await toast((await failureText(failure)) || otherwise, time)
}

/** The same of something that was to be shown. */
export const toastLoadFailure = (failure: unknown): Promise<void> =>
  toastFailure(failure, texts.componentsStrings.componentsStatusComponentsLoadError)
