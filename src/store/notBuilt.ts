import { showToast } from 'vant/es/toast'
import { texts } from '@/i18n'

/** The end of every action whose feature isn't there yet: it says so and never claims success. */
export function notBuilt(): Promise<never> {
  showToast({ message: texts.componentsStrings.notBuilt, position: 'bottom' })
  return Promise.reject(new Error('not built yet'))
}
