import { type Editor, resolveFocusPosition } from '@tiptap/core'
import { toEditor } from './markup'

/** A place in a text that is written on meanwhile. */
interface Place {
  at: number
}

const FIELDS = 'input, textarea, [contenteditable]'

/** The places of pictures that are on their way, in the order in which they were chosen. */
export function keepPlaces(editor: Editor) {
  let places: Place[] = []
  let hasCaret = false
  for (const event of ['focus', 'selectionUpdate'] as const)
    editor.on(event, () => (hasCaret = true))
  editor.on('transaction', ({ transaction }) => {
    for (const place of places) place.at = transaction.mapping.map(place.at, -1)
  })
  const isInSight = (at: number) => {
    const { top, bottom } = editor.view.coordsAtPos(at)
    return top >= 0 && bottom <= window.innerHeight
  }
  const end = () => resolveFocusPosition(editor.state.doc, 'end')!.to

  return {
    /** Where the member writes, or behind the last word. */
    mark(): Place {
      const place = { at: hasCaret ? editor.state.selection.to : end() }
      places.push(place)
      return place
    },
    /** What was marked in another text stands at the end. The caret and the focus stay with the member. */
    insert(html: string, place: unknown): void {
      const isWriting = editor.isFocused && isInSight(editor.state.selection.head)
      let isEndInSight = isInSight(end())
      // From then on the member looks at what they like.
      const touch = () => (isEndInSight = false)
      document.addEventListener('pointerdown', touch, { capture: true, once: true })
      // As it gets its height, a picture pushes the line that is written, or itself out of sight.
      const follow = ({ target }: Event) => {
        if (editor.isDestroyed) return
        if (isWriting) editor.commands.scrollIntoView()
        else if (isEndInSight && !document.activeElement?.matches(FIELDS))
          (target as Element).scrollIntoView({ block: 'nearest' })
      }
      const index = places.indexOf(place as Place)
      const at = places[index]?.at ?? end()
      const { size } = editor.state.doc.content
      editor.commands.insertContentAt(at, toEditor(html), { updateSelection: false })
      const grown = editor.state.doc.content.size - size
      editor.state.doc.nodesBetween(at, at + grown, (_, part) =>
        editor.view.nodeDOM(part)?.addEventListener('load', follow, { once: true }),
      )
      for (const later of places.slice(index + 1)) if (later.at === at) later.at += grown
    },
    /** The whole text is another one. */
    forget(): void {
      places = []
      hasCaret = editor.isFocused
    },
  }
}
