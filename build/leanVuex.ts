import type { Plugin } from 'vite'

/** Its support for browser extensions costs every start, and no setting leaves it out. */
const EXTENSIONS = 'if (useDevtools)'

export function leanVuex(): Plugin {
  return {
    name: 'lean-vuex',
    apply: 'build',
    transform(code, id) {
      if (!id.includes('/vuex/')) return
      if (!code.includes(EXTENSIONS))
        this.error(`vuex has no "${EXTENSIONS}" any more: see build/leanVuex.ts`)
      return { code: code.replace(EXTENSIONS, 'if (false)'), map: null }
    },
  }
}
