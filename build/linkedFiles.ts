import type { Plugin } from 'vite'
import { neededFiles } from './neededFiles.ts'

/**
 * What a screen needs that a link may open first: a notification, a shared card. Its address says so before any
 * script has arrived, and the page's own script then fetches all of it at once (`src/start/fetchLinked.ts`).
 */
export const SCREENS: Record<string, string[]> = {
  '/study/course/detail/': [
    'pages/study/course/detail/CourseDetailScreen.vue',
    'store/study/openActions.ts',
    'store/study/courseActions.ts',
    'store/study/objectActions.ts',
    'store/study/progressActions.ts',
  ],
  '/activity/basic/exam/': [
    'pages/activity/exam/ExamBasicScreen.vue',
    'store/activity/examActions.ts',
    'store/activity/examEntry.ts',
  ],
  '/classdetails/': [
    'pages/train/home/ClassDetailsScreen.vue',
    'store/train/classActions.ts',
    'store/train/classEntry.ts',
  ],
  '/activity/gensee/': [
    'pages/activity/gensee/GenseeScreen.vue',
    'store/activity/genseeActions.ts',
  ],
}

/** Letters of a script from which on it takes the line longer than its trip. */
const LARGE = 25_000

/** Of all screens but home. */
const ALWAYS = ['i18n/common-zh.ts', 'i18n/study-zh.ts']
/** The screens of most features come together: their routes, the modules of the store, the texts. */
const FEATURES = ['start/screens.ts', 'i18n/rest-zh.ts']
const wayTo = (address: string) =>
  address.includes('/course/') ? ['start/linkedCourse.ts'] : FEATURES

export function linkedFiles(): Plugin {
  return {
    name: 'linked-files',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {}, path }) {
        if (!path.endsWith('/index.html')) return []
        const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
        const fileOf = (module: string) => {
          const chunk = chunks.find(({ moduleIds }) =>
            moduleIds.some((id) => id.split('?')[0]!.endsWith(`/src/${module}`)),
          )
          if (!chunk) throw new Error(`The build has no file for ${module}`)
          return chunk.fileName
        }
        const filesOf = (modules: string[]) => {
          const { scripts, styles } = neededFiles(bundle, modules.map(fileOf))
          return [...scripts, ...styles].filter((name) => !html.includes(name))
        }
        const sizeOf = (name: string) => {
          const file = bundle[name]
          return file?.type === 'chunk' ? file.code.length : 0
        }
        const screens = Object.entries(SCREENS).map(
          ([address, modules]) =>
            [address, filesOf([...ALWAYS, ...wayTo(address), ...modules])] as const,
        )
        const files = [...new Set(screens.flatMap(([, own]) => own))]
        const content = JSON.stringify({
          files,
          large: files.flatMap((name, place) => (sizeOf(name) > LARGE ? place : [])),
          screens: screens.map(([address, own]) => [
            address,
            own.map((name) => files.indexOf(name)),
          ]),
        })
        return [{ tag: 'meta', attrs: { name: 'linked-files', content }, injectTo: 'head-prepend' }]
      },
    },
  }
}
