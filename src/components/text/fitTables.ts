/** In px; smaller ones can't be read. */
const SMALLEST = 12

/** How much larger than written this member has all letters. */
function enlargement(): number {
  const probe = document.body.appendChild(document.createElement('i'))
  probe.style.fontSize = '100px'
  const shown = parseFloat(getComputedStyle(probe).fontSize)
  probe.remove()
  return shown / 100 || 1
}

const hasWords = (element: Element) =>
  [...element.childNodes].some((node) => node.nodeType === Node.TEXT_NODE && node.nodeValue!.trim())

function lettersOf(table: HTMLElement): number {
  let smallest = Infinity
  for (const one of table.querySelectorAll('*')) {
    if (one.closest('sub, sup') || !hasWords(one)) continue
    smallest = Math.min(smallest, parseFloat(getComputedStyle(one).fontSize))
  }
  return smallest
}

/** Gives each table a room of its own, so that a wide one moves without the text around it. */
export function roomTables(text: HTMLElement): HTMLElement[] {
  const tables = [...text.querySelectorAll('table')].filter(
    (table) => !table.parentElement!.closest('table'),
  )
  return tables.map((table) => {
    const room = document.createElement('div')
    room.className = 'table-room'
    table.replaceWith(room)
    room.append(table)
    return room
  })
}

/** Draws a table as much smaller as its room asks, and its letters allow. What is wider then moves sideways. */
export function fitTable(room: HTMLElement): void {
  const table = room.firstElementChild as HTMLElement
  table.style.removeProperty('zoom')
  room.classList.remove('table-room--moves')
  // The outer half of its border is counted with neither.
  const share = (room.clientWidth - 1) / table.offsetWidth
  if (table.offsetWidth <= room.clientWidth || share <= 0) return
  const least = Math.min(1, (SMALLEST * enlargement()) / lettersOf(table))
  table.style.setProperty('zoom', String(Math.max(share, least)))
  room.classList.toggle('table-room--moves', share < least)
}
