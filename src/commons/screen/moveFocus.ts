/** Where one writes or chooses: the keys are theirs. */
export const FIELDS = 'input, textarea, select, [contenteditable]'

/** Puts the focus where a reader or a keyboard is to go on, also on what takes none by itself. */
export function moveFocus(element: HTMLElement): void {
  if (element.tabIndex < 0) element.tabIndex = -1
  element.focus({ preventScroll: true })
}

let tapped: HTMLElement | null = null

export function followTaps(): void {
  const note = ({ target }: Event) => {
    if (target instanceof Element) tapped = target.closest('a, button, [role], [tabindex]')
  }
  document.addEventListener('click', note, true)
}

/** Where the member is: what has the focus, or on iPhones, whose buttons take none, was tapped last. */
export function memberPlace(): HTMLElement | null {
  const { activeElement: now, body } = document
  return now instanceof HTMLElement && now !== body ? now : tapped
}
