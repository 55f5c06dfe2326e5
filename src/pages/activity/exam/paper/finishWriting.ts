/** An input method holds the last word back until its field is left. */
export function finishWriting(): void {
  const field = document.activeElement
  if (field instanceof HTMLElement && field.matches('input, textarea')) field.blur()
}
