import { loadTexts, texts } from '@/i18n'
import { HttpFailure } from '../network/http'
import { toastFailure } from './feedback'
import { statusAfter } from './loadStatus'

const isUncoded = (failure: unknown) =>
  failure instanceof HttpFailure && failure.body.errorCode === undefined

/** The word for what can't be opened because it is gone, where its code has no text of its own. */
export async function goneText(failure: unknown): Promise<string> {
  if (statusAfter(failure) !== 'gone') return ''
  return loadTexts().then(
    () => texts.componentsStrings.gone,
    () => '',
  )
}

/**
 * For a tap that nothing else answers. Only a code that has no text stays silent, never what is gone or a server
 * that failed without any code.
 */
export async function sayFailure(failure: unknown, duration?: number): Promise<void> {
  const gone = await goneText(failure)
  await loadTexts().catch(() => {})
  const otherwise = isUncoded(failure) ? texts.errorCodeStrings['2'] : ''
  await toastFailure(failure, gone || otherwise, duration)
}
