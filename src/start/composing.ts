import { type Field, isField } from './isField'

/**
 * Keyboards of phones hold a word until the next blank or choice, and fields wait for it. A tap elsewhere or a "send"
 * of the keyboard would go without that word.
 */
let field: Field | undefined

function begin({ target }: Event): void {
  if (isField(target)) field = target
}

function take({ target }: Event): void {
  if (target !== field) field?.dispatchEvent(new CompositionEvent('compositionend'))
}

document.addEventListener('compositionstart', begin, true)
document.addEventListener('compositionend', () => (field = undefined), true)
for (const type of ['pointerdown', 'submit']) document.addEventListener(type, take, true)
