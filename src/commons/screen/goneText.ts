import { loadTexts, texts } from '@/i18n'
import type { HttpFailure } from '../network/http'
import { statusAfter } from './loadStatus'

/** The word for what can't be opened because it is gone; nothing where a code has to say why. */
export async function goneText(failure: unknown): Promise<string> {
  const isCoded = (failure as Partial<HttpFailure>).body?.errorCode !== undefined
  if (isCoded || statusAfter(failure) !== 'gone') return ''
  return loadTexts().then(
    () => texts.componentsStrings.gone,
    () => '',
  )
}
