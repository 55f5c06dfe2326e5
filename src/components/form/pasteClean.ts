import { trimmed } from '@/commons/format/unseenSigns'
import { withoutCountry } from './phoneNumber'

const isForNumber = ({ type, inputMode }: HTMLInputElement) =>
  type === 'tel' || (inputMode === 'numeric' && type !== 'password')

const digits = (text: string) => withoutCountry(text.normalize('NFKC').replaceAll(/[^\d+]/g, ''))

/**
 * What is pasted comes with blanks around it, numbers also with dashes, their country or wide digits. The last signs
 * of a code would be cut off for those.
 */
export function pasteClean(event: ClipboardEvent): void {
  const field = event.currentTarget as HTMLInputElement
  const pasted = event.clipboardData?.getData('text') ?? ''
  insert(event, pasted, isForNumber(field) ? digits(pasted) : trimmed(pasted))
}

/**
 * Keyboards offer what was copied, or stands in the contacts, and put it in at once: no paste for the browser. In other
 * fields the blank behind an offered word belongs there. WebKit tells of it whole in `textInput` alone: its `beforeinput`
 * has what the field's length leaves of it.
 */
export function offerClean(event: InputEvent): void {
  const { data, isComposing, currentTarget } = event
  // The sign-in takes accounts in the same field.
  if (!data || data.length === 1 || isComposing || /\p{L}/u.test(data)) return
  if (isForNumber(currentTarget as HTMLInputElement)) insert(event, data, digits(data))
}

function insert(event: Event, given: string, clean: string): void {
  if (!clean || clean === given || !event.cancelable) return
  event.preventDefault()
  document.execCommand('insertText', false, clean)
}
