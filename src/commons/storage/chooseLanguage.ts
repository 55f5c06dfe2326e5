import { type Language, locale, setLocale } from '@/i18n'
import { keep } from '@/platform/storage'
import { startPlugin } from '../plugin/plugins'
import { mirrorSoon } from './mirror'

const KEY = 'LanguageSelection'

/** For this start and those to come, in the shell's own screens, too. Tells whether it could be stored. */
export async function chooseLanguage(language: Language): Promise<boolean> {
  // An organisation's rule may choose the same one at each start.
  if (locale.value === language && localStorage.getItem(KEY) === language) return true
  await setLocale(language)
  startPlugin('androidSetLanguage', { androidParams: [language], iosParams: [language] })
  mirrorSoon()
  return keep(KEY, language)
}
