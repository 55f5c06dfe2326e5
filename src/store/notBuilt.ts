import { toast } from '@/commons/screen/feedback'
import { texts } from '@/i18n'

/** The end of every action whose feature isn't there yet: it says so and never claims success. */
export function notBuilt(): Promise<never> {
  void toast(texts.componentsStrings.notBuilt)
  return Promise.reject(new Error('not built yet'))
}
