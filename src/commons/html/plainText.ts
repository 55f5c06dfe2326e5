/** Typed text, for a place where markup is read. */
export const asMarkup = (text: string): string =>
  text
    .replaceAll('&', '&amp;')
    .replaceAll('<', '&lt;')
    .replaceAll('>', '&gt;')
    .replace(/\r?\n/g, '<br>')

/** What a reader sees of a markup, with its lines, to be changed as text. */
export function asText(html: string): string {
  const lined = html.replace(/\r?\n/g, ' ').replace(/<br\b[^<>]*>|<\/(?:p|div|li|h\d)>/gi, '$&\n')
  const { body } = new DOMParser().parseFromString(lined, 'text/html')
  for (const hidden of body.querySelectorAll('script, style')) hidden.remove()
  return (body.textContent ?? '')
    .replace(/\u00a0/g, ' ')
    .replace(/\n /g, '\n')
    .trim()
}
