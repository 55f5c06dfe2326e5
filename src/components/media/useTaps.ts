/** Tells the second of two quick taps from a single one. */
export function useTaps(tap: () => void, doubleTap: () => void) {
  let before = -Infinity
  return ({ timeStamp }: MouseEvent): void => {
    const isDouble = timeStamp - before < 300
    before = isDouble ? -Infinity : timeStamp
    if (isDouble) doubleTap()
    else tap()
  }
}
