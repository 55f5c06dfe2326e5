import { HttpFailure } from '../network/http'

/**
 * Where our own code fails, the server has said nothing, and whoever keeps or sends goes on. The fault comes to
 * light beside them, as an error of the page.
 */
export function showFault(failure: unknown): void {
  if (failure instanceof HttpFailure) return
  queueMicrotask(() => {
    throw failure
  })
}

/** For whoever judges a failure: behind a fault of our own nobody knows what became of a sending. */
export function failureOf(error: unknown): HttpFailure {
  showFault(error)
  return error instanceof HttpFailure ? error : new HttpFailure(0)
}

/** For a `catch`, whatever has failed. */
export const goOnWith =
  <T>(otherwise: T) =>
  (failure: unknown): T => {
    showFault(failure)
    return otherwise
  }
