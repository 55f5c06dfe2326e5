const FIELDS = 'input, textarea'
const CHOICES = '[type=radio], [type=checkbox]'

/** An input method holds the last word back until its field is left. */
export function finishWriting(): void {
  const field = document.activeElement
  if (!(field instanceof HTMLElement) || !field.matches(FIELDS)) return
  const places: [Element, number][] = []
  for (let box = field.parentElement; box; box = box.parentElement)
    places.push([box, box.scrollTop])
  field.blur()
  // With the last word the browser brings the field back into sight.
  for (const [box, top] of places) box.scrollTop = top
}

/** Before a tap beside the field ends the word, or the page would jump away from under the finger. */
export function finishBefore({ target }: MouseEvent): void {
  if (target instanceof Element && !target.matches(FIELDS)) finishWriting()
}

/** The question whose text has the keyboard. */
export function writtenQuestion(): string[] {
  const field = document.activeElement
  const isWriting = field?.matches(FIELDS) && !field.matches(CHOICES)
  const part = isWriting && field!.closest<HTMLElement>('[data-part]')
  return part ? [part.dataset.part!] : []
}
