/** No screen uses it; the platform knows its name. */

import { type ComponentPublicInstance, createApp } from 'vue'
import Watermark from './Watermark.vue'
import { layerProps, watermarkRule } from './rule'

interface Place {
  /** Selector of the container. */
  el?: string
}

/** Lays the organisation's watermark over a container, once. Nothing happens where none is due. */
export default function watermark(
  options: Place = {},
  container?: HTMLElement | null,
): ComponentPublicInstance | undefined {
  const rule = watermarkRule()
  if (!rule) return undefined
  const layer = createApp(Watermark, { options, ...layerProps(rule) }).mount(
    document.createElement('div'),
  )
  const place = container ?? (options.el ? document.querySelector<HTMLElement>(options.el) : null)
  if (place && !place.querySelector('.watemark-wp')) lay(layer.$el as Element, place)
  return layer
}

function lay(layer: Element, place: HTMLElement): void {
  if (getComputedStyle(place).position === 'static') place.style.position = 'relative'
  place.prepend(layer)
}
