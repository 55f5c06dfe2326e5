import { HttpFailure, PageOver } from '@/commons/network/http'
import { toast, toastFailure } from '@/commons/screen/feedback'
import { texts } from '@/i18n'

/** Why a request failed. For one that didn't arrive these screens have words of their own, in both languages. */
export function explain(failure: unknown): Promise<void> {
  const { networkAnomaly } = texts.recognitionString
  const hasNoAnswer =
    failure instanceof HttpFailure && failure.status === 0 && !(failure instanceof PageOver)
  return hasNoAnswer ? toast(networkAnomaly) : toastFailure(failure, networkAnomaly)
}
