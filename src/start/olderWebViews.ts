import './olderBoxes'
import './olderLanguage'

/** What a page lacks in the oldest web views that the build is made for. Only they load this. */

Element.prototype.replaceChildren ??= function (...content: (Node | string)[]) {
  this.textContent = ''
  this.append(...content)
}

// Without the property Vue writes inert="false", and whatever is styled by it looks switched off.
if (!('inert' in HTMLElement.prototype)) {
  Object.defineProperty(HTMLElement.prototype, 'inert', {
    get(this: HTMLElement) {
      return this.hasAttribute('inert')
    },
    set(this: HTMLElement, isInert: unknown) {
      this.toggleAttribute('inert', Boolean(isInert))
      const focused = document.activeElement as HTMLElement | null
      if (isInert && this.contains(focused)) focused?.blur()
    },
  })
}

// Chromium below 85 sends nothing that should outlive the page, as soon as it has a header of its own.
if (!('AggregateError' in globalThis)) {
  const { fetch } = globalThis
  globalThis.fetch = (address, options) => fetch(address, { ...options, keepalive: false })
}
