import { texts } from '@/i18n'
import zh from '../i18n/strings-zh'

const about = new Map([
  ['sponsor', zh.defaultStringsSponsor],
  ['undertake', zh.defaultStringsUndertake],
  ['hotline', zh.defaultStringsHotline],
  ['appName', zh.defaultStringsAppName],
])

/** The product's default about texts, in Chinese whatever the language. */
export default {
  get(key: string): string {
    const text = about.get(key)
    if (!text) throw new Error(`Key [${key}] is not defined`)
    return text
  },
}

/** The deployment's own lines take the place of the product's. */
export const supportLines = (): string[] => [
  window.sponsor || texts.commonsStrings.defaultStringsSponsor,
  window.undertake || texts.commonsStrings.defaultStringsUndertake,
]
