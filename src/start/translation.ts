/**
 * A browser that translates the page puts elements of its own in the place of texts. Vue would go on with the texts:
 * change what can't be seen, and leave on the screen what it takes away. So a text stays before its translation,
 * empty, until Vue does something to it; then the translation goes, and the browser makes a new one.
 */
interface Translated {
  text: Text
  words: string
  translation: Element
}

const known = new WeakMap<Node, Translated>()
/** Most pages never are: their changes need no look. */
let isTranslated = false

function stepAside(text: Text, translation: Element): void {
  isTranslated = true
  const one = { text, words: text.data, translation }
  known.set(text, one).set(translation, one)
  text.data = ''
  translation.before(text)
  // Screens that wait for a step back change outside of the page.
  changes.observe(text, { characterData: true })
  changes.observe(translation.parentNode!, { childList: true })
}

function comeBack({ text, words, translation }: Translated, isChanged: boolean): void {
  known.delete(text)
  known.delete(translation)
  if (!isChanged) text.data = words
  // Put in anew, it is translated anew.
  if (text.nextSibling === translation) translation.replaceWith(text)
  else translation.remove()
}

const changes = new MutationObserver((records) => {
  const translations = new Set<Node>()
  for (const { addedNodes } of records)
    for (const one of addedNodes) if (one.nodeName === 'FONT') translations.add(one)
  if (!isTranslated && !translations.size) return
  for (const { type, target, addedNodes, removedNodes, previousSibling, nextSibling } of records) {
    for (const one of [target, ...addedNodes, ...removedNodes, previousSibling, nextSibling]) {
      const translated = one && known.get(one)
      if (!translated) continue
      const isChanged = type === 'characterData'
      if (isChanged || translated.text.nextSibling !== translated.translation)
        comeBack(translated, isChanged)
    }
    for (const text of removedNodes) {
      if (!(text instanceof Text) || text.parentNode || !text.data.trim()) continue
      const translation = [...addedNodes, previousSibling, nextSibling].find(
        (one) => one?.parentNode === target && translations.delete(one),
      )
      if (translation) stepAside(text, translation as Element)
    }
  }
  changes.takeRecords()
})

changes.observe(document.body, { childList: true, subtree: true })
