/** Lines above and beneath the chosen one that can be touched. */
const REACH = 2

/** As a directive of a picker: tells a screen reader the chosen line of each wheel, and those around it. */
export function tellWheels(picker: HTMLElement): void {
  for (const wheel of picker.querySelectorAll('.van-picker-column ul')) {
    wheel.setAttribute('role', 'listbox')
    const lines = [...wheel.children] as HTMLElement[]
    const chosen = lines.findIndex((line) => line.matches('.van-picker-column__item--selected'))
    for (const [place, line] of lines.entries()) {
      const isChosen = place === chosen
      line.tabIndex = isChosen ? 0 : -1
      line.setAttribute('role', 'option')
      line.setAttribute('aria-selected', String(isChosen))
      line.setAttribute('aria-hidden', String(Math.abs(place - chosen) > REACH))
    }
  }
}
