/*
 * Reads what a page shows, and finds what it shows badly, from inside the browser by means of
 * `evaluateAll`. `linesOf` descends from each element through its blocks, joins the inline text
 * between them into lines, and hands tables of several columns to a reader that goes by position.
 * `faultsOf` cuts the text into words, measures the box of each, and returns a sentence for every
 * fault it meets. Both callbacks run in the page, so their helpers are declared within them and
 * `smallest` is passed in as an argument.
 */
import type { Locator } from '@playwright/test'

/**
 * What somebody reads there, line by line, with the numbers of lists, and each row of a table by what stands in it
 * beneath each heading: told by where all of it is drawn.
 */
export const linesOf = (texts: Locator): Promise<string[]> =>
  texts.evaluateAll((all) => {
    const isShown = (element: Element) => element.getClientRects().length > 0
    const wordsOf = (element: HTMLElement) => element.innerText.replace(/\s+/g, ' ').trim()

    const linesIn = (element: HTMLElement) =>
      getComputedStyle(element).whiteSpace === 'pre-wrap'
        ? element.innerText.split('\n')
        : element.innerText.split('\n').map((line) => line.replace(/\s+/g, ' ').trim())

    // The place counts from the list's `start`: the third item of a list that starts at 5 is 2 +
    // 5, "7. ". An unordered list has no `start` and counts from 1. Letters hold for places 1 to
    // 26, where 3 gives code 67, "C".
    function numberOf(item: Element): string {
      const list = item.parentElement as HTMLOListElement
      const style = getComputedStyle(item).listStyleType
      const place = [...list.children].indexOf(item) + (list.start || 1)
      if (style === 'decimal') return `${place}. `
      if (style === 'upper-alpha') return `${String.fromCharCode(64 + place)}. `
      return style === 'none' ? '' : '• '
    }

    function rowsOf(table: HTMLTableElement): string[] {
      const cells = [...table.querySelectorAll<HTMLElement>('td, th')]
      const middle = (cell: Element) => {
        const { left, right, top, bottom } = cell.getBoundingClientRect()
        return { x: (left + right) / 2, y: (top + bottom) / 2 }
      }
      const at = (x: number, y: number) =>
        cells.find((cell) => {
          const { left, right, top, bottom } = cell.getBoundingClientRect()
          return left < x && x < right && top < y && y < bottom
        })
      const headings = [...table.rows[0]!.cells].map((cell) => middle(cell).x)
      return [...table.rows].map((row) => {
        // The last cell gives the height of the row, as a first cell may span several. Over two
        // rows of 20 px its middle lies at 20, on the border, where the strict comparisons in `at`
        // find no cell of a single row.
        const { y } = middle(row.cells[row.cells.length - 1]!)
        // A merged cell is found again for each row and heading it covers. A point in no cell
        // yields the words of the whole table.
        return headings.map((x) => wordsOf(at(x, y) ?? table)).join(' | ')
      })
    }

    function read(element: HTMLElement): string[] {
      if (!isShown(element)) return []
      if (element instanceof HTMLTableElement && element.rows[0]!.cells.length > 1)
        return rowsOf(element)
      const blocks = element.querySelector('p, div, li, table, h4, pre, dd, dt')
      if (!blocks) return linesIn(element)
      const lines: string[] = []
      let run = ''
      const endRun = () => {
        if (run.trim()) lines.push(run.replace(/\s+/g, ' ').trim())
        run = ''
      }
      for (const node of element.childNodes) {
        const isBlock =
          node instanceof HTMLElement && !getComputedStyle(node).display.startsWith('inline')
        if (!isBlock) {
          run += node.textContent
          continue
        }
        endRun()
        const own = read(node)
        // Only the first line of an item bears its number, and an empty item still leaves a line
        // with the number alone.
        if (node.localName === 'li') own[0] = numberOf(node) + (own[0] ?? '')
        lines.push(...own)
      }
      endRun()
      return lines
    }

    return (all as HTMLElement[]).flatMap(read).filter((line) => line.trim())
  })

/** What is drawn so that nobody can read it, or read it as something else. */
export const faultsOf = (texts: Locator, smallest = 12): Promise<string[]> =>
  texts.evaluateAll((all, least) => {
    const faults: string[] = []
    function groundOf(element: Element | null): string {
      if (!element) return 'rgb(255, 255, 255)'
      const { backgroundColor } = getComputedStyle(element)
      const isClear = /^rgba.*, 0\)$/.test(backgroundColor)
      return isClear ? groundOf(element.parentElement) : backgroundColor
    }
    for (const text of all) {
      const page = text.getBoundingClientRect()
      const drawn: { words: string; box: DOMRect; table: Element | null }[] = []
      const walker = document.createTreeWalker(text, NodeFilter.SHOW_TEXT)
      while (walker.nextNode()) {
        const node = walker.currentNode as Text
        const parent = node.parentElement!
        // Latin words and figures are measured whole, other signs one by one, as Chinese may break
        // after nearly any of them: "共3.5%" gives "共" and "3.5%".
        for (const found of node.data.matchAll(/[\w.,:%+-]+|[^\s\w]/g)) {
          const range = document.createRange()
          range.setStart(node, found.index)
          range.setEnd(node, found.index + found[0].length)
          const boxes = [...range.getClientRects()].filter(({ width }) => width > 0)
          const [box] = boxes
          const words = `${found[0]} in "${node.data.trim().slice(0, 20)}"`
          if (!box) {
            faults.push(`not drawn: ${words}`)
            continue
          }
          if (boxes.some(({ top }) => Math.abs(top - box.top) > 3)) faults.push(`cut: ${words}`)
          const table = parent.closest('table')
          if (box.left < page.left - 1 || (box.right > page.right + 1 && !table))
            faults.push(`beyond the page: ${words}`)
          const zoom = Number(table?.style.getPropertyValue('zoom') || 1)
          const { color, fontSize } = getComputedStyle(parent)
          if (color === groundOf(parent)) faults.push(`as its ground: ${words}`)
          // A table's own zoom counts towards the size: 16 px at 0.7 is 11.2, which falls short of
          // 12 less the tolerance of 0.1.
          const size = parseFloat(fontSize) * zoom
          if (size < least - 0.1 && !parent.closest('sub, sup')) faults.push(`${size} px: ${words}`)
          drawn.push({ words, box, table })
        }
      }
      drawn.forEach(({ words, box, table }, place) => {
        // Looking only at later words meets each pair once. Boxes may touch a little: at 20 px
        // high, 8 px of shared height pass and 11 don't.
        const over = drawn.slice(place + 1).find(({ box: other, table: its }) => {
          // Old browsers measure a smaller table as if it were none.
          if (table !== its) return false
          const wide = Math.min(box.right, other.right) - Math.max(box.left, other.left)
          const high = Math.min(box.bottom, other.bottom) - Math.max(box.top, other.top)
          return wide > 2 && high > box.height / 2
        })
        if (over) faults.push(`over each other: ${words}, ${over.words}`)
      })
    }
    return faults
  }, smallest)
