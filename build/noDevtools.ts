import type { Plugin } from 'vite'

/** Leaves the store's support for browser extensions out: nothing else would tell the build to. */
export function noDevtools(): Plugin {
  return {
    name: 'no-devtools',
    apply: 'build',
    transform(code, id) {
      if (!id.includes('/vuex/')) return
      return { code: code.replace('if (useDevtools)', 'if (false)'), map: null }
    },
  }
}
