import { createApp, h, nextTick, shallowReactive } from 'vue'
import { layOver } from '@/commons/screen/layers'
import { texts } from '@/i18n'
import DialogView, { type DialogAction } from './dialog.vue'

export type { DialogAction }
export type DialogAnswer = DialogAction | { value: string | undefined; action: DialogAction }
export type DialogCallback = (valueOrAction: string | undefined, action?: DialogAction) => unknown

export interface DialogOptions {
  title?: string | undefined
  /** Markup, filtered before it is shown. */
  message?: string | undefined
  confirm?: boolean | undefined
  cancel?: boolean | undefined
  /** Takes the answer in place of the promise and of the result function. */
  callback?: DialogCallback | undefined
  /** The answer carries `inputValue`. */
  showInput?: boolean | undefined
  inputValue?: string | undefined
}

interface Entry {
  options: DialogOptions
  answer(action: DialogAction): void
}

const queue: Entry[] = []
let current: Entry | undefined
let element: HTMLElement | undefined
let takeOff = () => {}

const BLANK = { value: false, title: '', message: '', confirm: true, cancel: true }
const view = shallowReactive({ ...BLANK })

/** An option without a value leaves the earlier one standing. */
const given = (options: DialogOptions): DialogOptions =>
  Object.fromEntries(Object.entries(options).filter(([, value]) => value !== undefined))

function merged(options: DialogOptions): DialogOptions {
  const { dialogTitle } = texts.componentsStrings
  return { title: dialogTitle, ...given(Dialog.defaults ?? {}), ...given(options) }
}

function hide(): void {
  takeOff()
  view.value = false
}

function settle(action: DialogAction): void {
  if (!view.value) return
  hide()
  current?.answer(action)
}

function createView(): HTMLElement {
  const place = document.createElement('div')
  createApp(() =>
    h(DialogView, {
      ...view,
      onAction: settle,
      onHidden: () => {
        // The next dialog came while this one was fading.
        if (view.value) return
        current = undefined
        void showNext()
      },
    }),
  ).mount(place)
  return place
}

async function showNext(): Promise<void> {
  if (current || !queue.length) return
  const next = queue.shift()!
  current = next
  const { title, message, confirm, cancel } = next.options
  Object.assign(view, BLANK, given({ title, message, confirm, cancel }))
  element ??= createView()
  document.body.append(element)
  await nextTick()
  // Closed in the meantime.
  if (current !== next) return
  view.value = true
  takeOff = layOver({ close: () => settle('cancel') })
}

/**
 * Asks in the challenge game's style. Dialogs wait for each other. Resolves with "confirm" and rejects
 * with "cancel"; with `showInput` the confirmation carries `inputValue` too.
 */
export function Dialog(options: DialogOptions, result?: DialogCallback): Promise<DialogAnswer> {
  const promise = new Promise<DialogAnswer>((resolve, reject) => {
    const all = merged(options)
    const { showInput, inputValue: value, callback } = all
    const answer = (action: DialogAction) => {
      if (callback) return void callback(action)
      if (showInput) result?.(value, action)
      else result?.(action)
      if (action === 'cancel') reject(action)
      else resolve(showInput ? { value, action } : action)
    }
    queue.push({ options: all, answer })
    void showNext()
  })
  // Who gives a function need not look at the promise.
  if (result) promise.catch(() => {})
  return promise
}

Dialog.defaults = undefined as DialogOptions | undefined

Dialog.setDefaults = (defaults: DialogOptions): void => {
  Dialog.defaults = defaults
}

/** Hides the dialog and forgets those that wait. */
Dialog.close = (): void => {
  queue.length = 0
  if (!view.value) current = undefined
  hide()
}

export default Dialog
