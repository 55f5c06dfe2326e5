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

/**
 * Draws each table as much smaller as its room asks, and its letters allow. What is wider then moves sideways. All are
 * measured before one changes: else the browser would lay out the text anew for each.
 */
export function fitTables(rooms: HTMLElement[]): void {
  for (const room of rooms) {
    tableIn(room).style.removeProperty('zoom')
    room.classList.remove('table-room--moves')
  }
  const wide = rooms.filter(
    (room) => room.clientWidth && tableIn(room).offsetWidth > room.clientWidth,
  )
  if (!wide.length) return
  const readable = SMALLEST * enlargement()
  const shares = wide.map((room) => ({
    room,
    // The outer half of its border is counted with neither.
    asked: (room.clientWidth - 1) / tableIn(room).offsetWidth,
    least: Math.min(1, readable / lettersOf(tableIn(room))),
  }))
  for (const { room, asked, least } of shares) {
    tableIn(room).style.setProperty('zoom', String(Math.max(asked, least)))
    room.classList.toggle('table-room--moves', asked < least)
  }
}

const tableIn = (room: HTMLElement) => room.firstElementChild as HTMLElement
