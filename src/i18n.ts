import { ref, shallowReactive } from 'vue'
import type rest from './i18n/rest-zh'
import startZh from './i18n/start-zh'

export type Language = 'zh' | 'en'
export type Catalogue = typeof startZh & typeof rest

const loaders = {
  zh: { start: async () => startZh, rest: () => import('./i18n/rest-zh').then((m) => m.default) },
  en: {
    start: () => import('./i18n/start-en').then((m) => m.default),
    rest: () => import('./i18n/rest-en').then((m) => m.default),
  },
}

/** A table of the first screens may be a part, which the whole one replaces when it arrives. */
const tables = {
  zh: shallowReactive({ ...startZh }),
  en: shallowReactive({}),
} as Record<Language, Partial<Catalogue>>

export const locale = ref<Language>('zh')

/**
 * The texts of the language in force: `texts.sysStrings.login`, or a whole record of them.
 * A namespace that has not arrived yet reads as empty and fills itself in on the screen.
 */
export const texts = new Proxy({} as Catalogue, {
  get(_, namespace: keyof Catalogue) {
    // Templates ask everything whether it is a ref.
    if (String(namespace).startsWith('__v_')) return undefined
    const table = tables[locale.value][namespace]
    if (table) return table
    void loadTexts().catch(() => {})
    return unwritten
  },
})

/** Whatever a screen reads of it or does with it gives an empty text. */
const unwritten: object = new Proxy(() => {}, {
  get: (_, key) => {
    if (key === Symbol.toPrimitive || key === 'toString') return () => ''
    return typeof key === 'string' && !key.startsWith('__v_') ? unwritten : undefined
  },
  apply: () => unwritten,
})

const arriving = new Map<Language, Promise<void>>()

/** Resolves when every text of the language in force can be read. */
export function loadTexts(language = locale.value): Promise<void> {
  let all = arriving.get(language)
  if (!all) {
    all = loaders[language].rest().then((more) => void Object.assign(tables[language], more))
    arriving.set(language, all)
    all.catch(() => arriving.delete(language))
  }
  return all
}

/** Switches the language, once the texts of the first screens are there. */
export async function setLocale(language: Language): Promise<void> {
  const start = await loaders[language].start()
  Object.assign(tables[language], { ...start, ...tables[language] })
  locale.value = language
  // Past the start, the other texts are soon read too.
  if (arriving.size > 0) loadTexts().catch(() => {})
}
