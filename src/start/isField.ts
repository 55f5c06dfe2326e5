/**
 * Narrows any value, such as an event target, to an input or textarea.
 */
export type Field = HTMLInputElement | HTMLTextAreaElement

export const isField = (target: unknown): target is Field =>
  target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement
