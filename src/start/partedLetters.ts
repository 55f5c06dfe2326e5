import { partings, seenSigns, withoutPartings } from '../commons/format/unseenSigns'
import { type Field, isField } from './isField'

// Replaces `value` of all fields: code reads them without the signs that iPhones put between letters. The screen follows
// once the keyboard lets go of its word: taken from it before, the word would end there.
for (const { prototype } of [HTMLInputElement, HTMLTextAreaElement] as { prototype: Field }[]) {
  const own = Object.getOwnPropertyDescriptor(prototype, 'value')!
  Object.defineProperty(prototype, 'value', {
    ...own,
    get(this: Field) {
      const given: string = own.get!.call(this)
      // Keyboards hold no word in a hidden one: such a sign is part of a password that was once set with it.
      if (this.type === 'password' && this.autocomplete === 'current-password') return given
      const text = withoutPartings(given)
      return this.type === 'search' ? seenSigns(text) : text
    },
  })
}

let limited: { field: Field; most: number } | undefined

/** The browser would cut the last letters off for the signs between them. */
function makeRoom({ target, data, isComposing }: InputEvent): void {
  if (!isComposing || !isField(target)) return
  if (limited?.field !== target) limited = { field: target, most: target.maxLength }
  if (limited.most >= 0) target.maxLength = limited.most + partings(data ?? '')
}

function tidy({ target, data, bubbles }: CompositionEvent): void {
  // `composing.ts` tells fields of an end that the keyboard knows nothing of.
  if (!bubbles || !isField(target)) return
  const parts = partings(data)
  if (parts) {
    const { value, selectionEnd } = target
    target.value = value
    // In a field that is being left, a caret would call the focus back. Some kinds have none.
    if (selectionEnd !== null && document.activeElement === target)
      target.setSelectionRange(selectionEnd - parts, selectionEnd - parts)
  }
  if (limited?.field === target && limited.most >= 0) target.maxLength = limited.most
  limited = undefined
}

document.addEventListener('beforeinput', makeRoom, true)
document.addEventListener('compositionend', tidy, true)
