import type { HttpFailure } from '@/commons/network/http'
import { isUnanswered } from '@/store/answered'

/**
 * For what can't be sent again after its answer got lost, because it would be there twice or be refused:
 * `isThere` looks whether the back end has it.
 */
export function useOnce() {
  let isUnclear = false
  return async (post: () => Promise<unknown>, isThere: () => Promise<boolean>): Promise<void> => {
    if (!isUnclear || !(await isThere())) {
      try {
        await post()
      } catch (failure) {
        isUnclear = isUnanswered(failure as HttpFailure)
        if (!isUnclear || !(await isThere().catch(() => false))) throw failure
      }
    }
    isUnclear = false
  }
}
