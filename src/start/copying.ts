import { withoutSession } from '@/commons/session/withoutSession'

function copied(): DocumentFragment[] {
  const selection = document.getSelection()
  return Array.from({ length: selection?.rangeCount ?? 0 }, (_, place) =>
    selection!.getRangeAt(place).cloneContents(),
  )
}

function copy(event: ClipboardEvent): void {
  // The editor writes a text of its own.
  if (event.defaultPrevented || !event.clipboardData) return
  const box = document.createElement('div')
  box.append(...copied())
  const clean = withoutSession(box.innerHTML)
  if (clean === box.innerHTML) return
  event.preventDefault()
  event.clipboardData.setData('text/html', clean)
  event.clipboardData.setData('text/plain', withoutSession(String(document.getSelection())))
}

function drag({ dataTransfer }: DragEvent): void {
  for (const type of dataTransfer?.types ?? []) {
    const text = dataTransfer!.getData(type)
    const clean = withoutSession(text)
    if (clean !== text) dataTransfer!.setData(type, clean)
  }
}

// What leaves the page ends in mails and posts: the session stays here.
document.addEventListener('copy', copy)
document.addEventListener('dragstart', drag)
