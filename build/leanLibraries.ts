import type { Plugin } from 'vite'

/** What costs every start and hardly anybody needs, where no setting leaves it out. */
const CHANGES: [library: string, from: string, to: string][] = [
  // Support for browser extensions.
  ['/vuex/', 'if (useDevtools)', 'if (false)'],
  // Each component is searched for options. Only screens of an organisation's own modules may have some.
  [
    '/@vue/runtime-core/',
    'if (__VUE_OPTIONS_API__ && true)',
    'if (window.klvCustomModules?.modules?.length)',
  ],
]

export function leanLibraries(): Plugin {
  return {
    name: 'lean-libraries',
    apply: 'build',
    transform(code, id) {
      const [library, from, to] = CHANGES.find(([folder]) => id.includes(folder)) ?? []
      if (!library) return
      if (!code.includes(from!))
        this.error(`${library} has no "${from}" any more: see build/leanLibraries.ts`)
      return { code: code.replace(from!, to!), map: null }
    },
  }
}
