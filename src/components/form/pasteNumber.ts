/** Pasted numbers come with blanks, dashes or their country, for which their last digits would be cut off. */
export function pasteNumber(event: ClipboardEvent): void {
  const { type } = event.currentTarget as HTMLInputElement
  const pasted = event.clipboardData?.getData('text') ?? ''
  const number = pasted.replaceAll(/[^\d+]/g, '').replace(/^\+86/, '')
  if (type !== 'tel' || !number || number === pasted) return
  event.preventDefault()
  document.execCommand('insertText', false, number)
}
