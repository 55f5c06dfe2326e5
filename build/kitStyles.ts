import type { Plugin } from 'vite'

/** Brings the stylesheet of each UI-kit component along with its import from `vant/es/<component>`. */
export function kitStyles(): Plugin {
  return {
    name: 'kit-styles',
    enforce: 'post',
    transform(code, id) {
      if (id.includes('node_modules') || !code.includes('vant/es/')) return
      const components = new Set(
        [...code.matchAll(/['"]vant\/es\/([a-z-]+)['"]/g)].map(([, component]) => component),
      )
      const styles = [...components].map((name) => `import 'vant/es/${name}/style/index'`).join(';')
      return { code: `${styles};${code}`, map: null }
    },
  }
}
