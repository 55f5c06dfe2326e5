export const NUMBERS = 'input[type=tel], input[inputmode=numeric], input[inputmode=decimal]'

/** Input methods of Chinese can write digits as wide as characters. No field for numbers would know them. */
function narrow(event: Event): void {
  const { target } = event
  if (!(target instanceof HTMLInputElement) || !target.matches(NUMBERS)) return
  const { value, selectionEnd } = target
  if ((event as InputEvent).isComposing || !/[０-９．]/.test(value)) return
  target.value = value.normalize('NFKC')
  target.setSelectionRange(selectionEnd, selectionEnd)
}

document.addEventListener('input', narrow, true)
