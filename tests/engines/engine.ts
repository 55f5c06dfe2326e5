/** What the tests need of a browser, however old or foreign. */
export interface Engine {
  open: (address: string) => Promise<void>
  /** Runs a function in the page. */
  run: <Given extends unknown[], Answer>(
    task: (...given: Given) => Answer,
    ...given: Given
  ) => Promise<Awaited<Answer>>
  tap: (x: number, y: number) => Promise<void>
  /** Into what has the focus. */
  type: (text: string) => Promise<void>
  /** Answers the page's last question for a file. */
  give: (path: string) => Promise<void>
  picture: (path: string) => Promise<void>
  /** What the page threw since it opened. */
  errors: () => Promise<string[]>
  close: () => Promise<void>
}
