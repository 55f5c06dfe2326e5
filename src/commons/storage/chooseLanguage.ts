import { type Language, locale, setLocale } from '@/i18n'
import { keep } from '@/platform/storage'
import { startPlugin } from '../plugin/plugins'
import { mirrorSoon } from './mirror'

const KEY = 'LanguageSelection'
/** What the member read before an organisation with one language alone chose for them. */
const OWN = 'ownLanguage'

/**
 * Goes by what the organisation offers, and back to the member's own language once that is among it. `changes` is told
 * before another one holds.
 */
export async function followOffer([first, second]: Language[], changes: () => void): Promise<void> {
  const own = localStorage.getItem(OWN) as Language | null
  const wanted = second ? own : first
  if (!wanted) return
  const before = own ?? locale.value
  if (locale.value !== wanted) changes()
  await chooseLanguage(wanted)
  if (before !== wanted) keep(OWN, before)
}

/** For this start and those to come, in the shell's own screens, too. Tells whether it could be stored. */
export async function chooseLanguage(language: Language): Promise<boolean> {
  localStorage.removeItem(OWN)
  // An organisation's rule may choose the same one at each start.
  if (locale.value === language && localStorage.getItem(KEY) === language) return true
  await setLocale(language)
  startPlugin('androidSetLanguage', { androidParams: [language], iosParams: [language] })
  mirrorSoon()
  return keep(KEY, language)
}
