/** Adds a script or a stylesheet to the page. One that doesn't load leaves, so that it can be tried again. */
export function addAsset(
  tag: 'script' | 'link',
  attributes: Record<string, string>,
): Promise<Event> {
  const element = Object.assign(document.createElement(tag), attributes)
  return new Promise((resolve, reject) => {
    element.addEventListener('load', resolve)
    element.addEventListener('error', () => {
      element.remove()
      reject(new Error(`not loaded: ${Object.values(attributes).at(-1)}`))
    })
    document.head.append(element)
  })
}
