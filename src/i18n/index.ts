import { ref, shallowReactive } from 'vue'
import type common from './common-zh'
import type rest from './rest-zh'
import startZh from './start-zh'
import type study from './study-zh'

export type Language = 'zh' | 'en'
export type Catalogue = typeof common & typeof study & typeof rest

type Part = 'start' | 'common' | 'study' | 'rest'
type Tables = Partial<Record<keyof Catalogue, object>>

const loaders: Record<Language, Record<Part, () => Promise<{ default: Tables }>>> = {
  zh: {
    start: async () => ({ default: startZh }),
    common: () => import('./common-zh'),
    study: () => import('./study-zh'),
    rest: () => import('./rest-zh'),
  },
  en: {
    start: () => import('./start-en'),
    common: () => import('./common-en'),
    study: () => import('./study-en'),
    rest: () => import('./rest-en'),
  },
}

/** Those of the start hold a few texts each, until the whole ones replace them. */
const tables = {
  zh: shallowReactive(partly(startZh)),
  en: shallowReactive({}),
} as Record<Language, Tables>

export const locale = ref<Language>('zh')

/**
 * The texts of the language in force: `texts.sysStrings.login`, or a whole record of them.
 * What has not arrived yet reads as empty and fills itself in on the screen.
 */
export const texts = new Proxy({} as Catalogue, {
  get(_, namespace: keyof Catalogue) {
    // Templates ask everything whether it is a ref.
    if (String(namespace).startsWith('__v_')) return undefined
    return tables[locale.value][namespace] ?? missing(namespace)
  },
})

const OF_STUDY: Record<keyof typeof study, true> = {
  engagementStrings: true,
  sharedStrings: true,
  studyStrings: true,
}

function missing(namespace?: keyof Catalogue): object {
  const isOfStudy = namespace !== undefined && namespace in OF_STUDY
  void (isOfStudy ? loadStudyTexts() : loadTexts()).catch(() => {})
  return unwritten
}

/** Whatever a screen reads of it or does with it gives an empty text. */
const unwritten: object = new Proxy(() => {}, {
  get: (_, key) => {
    if (key === Symbol.toPrimitive || key === 'toString') return () => ''
    if (key === Symbol.iterator) return () => [].values()
    return typeof key === 'string' && !key.startsWith('__v_') ? unwritten : undefined
  },
  apply: () => unwritten,
})

function partly(start: Tables): Tables {
  const get = (table: object, key: string) =>
    Reflect.get(table, key) ?? (key.startsWith('__v_') ? undefined : missing())
  return Object.fromEntries(
    Object.entries(start).map(([namespace, table]) => [namespace, new Proxy(table, { get })]),
  )
}

const arriving = new Map<string, Promise<void>>()

function load(language: Language, part: Part): Promise<void> {
  const key = language + part
  let all = arriving.get(key)
  if (!all) {
    all = loaders[language][part]().then(
      (more) => void Object.assign(tables[language], more.default),
    )
    arriving.set(key, all)
    all.catch(() => arriving.delete(key))
  }
  return all
}

/** Resolves when what every screen may say can be read, as in the sign-in. */
export const loadCommonTexts = (language = locale.value): Promise<void> => load(language, 'common')

/** The same of what a course says. */
export const loadStudyTexts = (language = locale.value): Promise<void> => load(language, 'study')

/** Resolves when every text of the language in force can be read. */
export async function loadTexts(language = locale.value): Promise<void> {
  await Promise.all([loadCommonTexts(language), loadStudyTexts(language), load(language, 'rest')])
}

/** Switches the language, once the texts of the screen at hand are there. */
export async function setLocale(language: Language): Promise<void> {
  const had = (part: Part) => arriving.has(locale.value + part)
  const [isPastStart, hadAll] = [had('common'), had('rest')]
  const start = await loaders[language].start()
  Object.assign(tables[language], { ...partly(start.default), ...tables[language] })
  if (isPastStart) await loadCommonTexts(language)
  locale.value = language
  // Screen readers and fonts go by it.
  document.documentElement.lang = language === 'en' ? 'en' : 'zh-CN'
  if (hadAll) loadTexts().catch(() => {})
}
