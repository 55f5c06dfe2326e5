import type { Language } from '@/i18n'

/** Each in its own words. */
export const LANGUAGES: Record<Language, string> = { zh: '简体中文', en: 'English' }
