/** In letters. What is offered as a title keeps it, too: the back end refuses a longer one. */
export const LONGEST_TITLE = 60

/** An emoji at the end is left out whole. */
export const asTitle = (name: string): string =>
  name.slice(0, LONGEST_TITLE).replace(/[\ud800-\udbff]$/, '')
