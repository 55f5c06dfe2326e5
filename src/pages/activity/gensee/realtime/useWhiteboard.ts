import { reactive } from 'vue'
import type { Board, Stroke } from './board'

/** What the lecturer does on the board. */
interface BoardControl {
  type: 'stroke' | 'page' | 'clear'
  page?: number
  stroke?: Stroke
}

/** The board of a room. `ask` asks the room for all that stands on it. */
export function useWhiteboard(ask: () => void) {
  const board: Board = reactive({ page: 0, pages: [] })
  let isStarted = false

  return {
    board,
    /** Nobody draws for a reader who never looks. */
    initWhiteWebSdk(): void {
      if (!isStarted) ask()
      isStarted = true
    },
    /** What was drawn while the line was broken. */
    catchUp(): void {
      if (isStarted) ask()
    },
    replace(whole: Board): void {
      board.page = Number(whole.page) || 0
      board.pages = whole.pages ?? []
    },
    control({ type, page = board.page, stroke }: BoardControl): void {
      if (!isStarted) return
      if (type === 'page') board.page = page
      if (type === 'clear') board.pages[page] = []
      if (type === 'stroke' && stroke) (board.pages[page] ??= []).push(stroke)
    },
  }
}
