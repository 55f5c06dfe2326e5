import { loadTexts, texts } from '@/i18n'
import type { ErrorBody } from './http'

/** Short words, at the bottom of the screen unless said otherwise. */
export async function toast(
  message: string,
  duration = 2000,
  position: 'middle' | 'bottom' = 'bottom',
): Promise<void> {
  if (!message) return
  const { showToast } = await import('vant/es/toast')
  showToast({ message, duration, position })
}

export interface MessageBox {
  title?: string
  message: string
  /** The message is markup of our own. */
  html?: boolean
  confirm?: string
  /** Offers a way out beside the confirm button. */
  cancel?: string
  /** A tap beside the box closes it as a no. */
  closesOutside?: boolean
}

let closeOpenBox = () => {}

/** A box that waits for an answer: true for its confirm button. Leaving the screen closes it as a no. */
export async function messageBox(box: MessageBox): Promise<boolean> {
  const { closeDialog, showDialog } = await import('vant/es/dialog')
  closeOpenBox = closeDialog
  return new Promise((resolve) => {
    // Neither a tap outside nor a closing by hand reaches the dialog's own promise.
    const closed = { onClosed: () => resolve(false) }
    const answered = showDialog({
      title: box.title,
      message: box.message,
      allowHtml: box.html ?? false,
      confirmButtonText: box.confirm ?? texts.componentsStrings.componentsResult,
      showCancelButton: box.cancel !== undefined,
      cancelButtonText: box.cancel,
      closeOnClickOverlay: box.closesOutside ?? false,
      ...closed,
      beforeClose: (action) => {
        resolve(action === 'confirm')
        return true
      },
    })
    answered.catch(() => resolve(false))
  })
}

export function closeMessageBox(): void {
  closeOpenBox()
}

/** What a failed request says in the member's language; nothing for a code without a text. */
export async function failureText(failure: unknown): Promise<string> {
  const { status, body } = (failure ?? {}) as { status?: number; body?: ErrorBody }
  if (status === 0) return texts.commonsStrings.wifiSlowSpeed
  const code = body?.errorCode
  if (code === undefined) return ''
  try {
    await loadTexts()
  } catch {
    return texts.commonsStrings.wifiSlowSpeed
  }
  return texts.errorCodeStrings[String(code)] ?? ''
}

/** The common road of a failure: its text as a toast, or `otherwise` where the code has none. */
export async function toastFailure(failure: unknown, otherwise = ''): Promise<void> {
  await toast((await failureText(failure)) || otherwise)
}
