import { trimmed } from '@/commons/format/unseenSigns'

/**
 * What is pasted comes with blanks around it, numbers also with dashes, their country or wide digits. The last signs
 * of a code would be cut off for those.
 */
export function pasteClean(event: ClipboardEvent): void {
  const { type, inputMode } = event.currentTarget as HTMLInputElement
  const pasted = event.clipboardData?.getData('text') ?? ''
  const isNumber = type === 'tel' || inputMode === 'numeric'
  const digits = pasted.normalize('NFKC').replaceAll(/[^\d+]/g, '')
  const clean = isNumber ? digits.replace(/^\+86/, '') : trimmed(pasted)
  if (type === 'password' || !clean || clean === pasted) return
  event.preventDefault()
  document.execCommand('insertText', false, clean)
}
