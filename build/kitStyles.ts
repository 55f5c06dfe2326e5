import type { Plugin } from 'vite'

/**
 * Brings the stylesheet of each UI-kit component along with its import from `vant/es/<component>`; for
 * one that is imported when it is needed, it comes then.
 */
export function kitStyles(): Plugin {
  return {
    name: 'kit-styles',
    enforce: 'post',
    transform(code, id) {
      if (id.includes('node_modules') || !code.includes('vant/es/')) return
      const later = /\bimport\(\s*(['"])vant\/es\/([a-z-]+)\1\s*\)/g
      const dressed = code.replace(
        later,
        (load, _, name) =>
          `Promise.all([${load}, import('vant/es/${name}/style/index')]).then(([kit]) => kit)`,
      )
      const components = new Set(
        [...code.replace(later, '').matchAll(/['"]vant\/es\/([a-z-]+)['"]/g)].map(
          ([, name]) => name,
        ),
      )
      const styles = [...components].map((name) => `import 'vant/es/${name}/style/index'`).join(';')
      return { code: `${styles};${dressed}`, map: null }
    },
  }
}
