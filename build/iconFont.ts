import type { Plugin } from 'vite'

/**
 * The kit's icon font is written into a stylesheet that most screens wait for. As a file of its own it loads
 * only where one of its icons is drawn.
 */
export function iconFont(): Plugin {
  return {
    name: 'icon-font',
    apply: 'build',
    enforce: 'pre',
    transform(code, id) {
      if (!/[\\/]vant[\\/]es[\\/]icon[\\/]index\.css$/.test(id)) return
      const [data, text] = /data:font\/[\w;=-]+?base64,([\w+/=]+)/.exec(code) ?? []
      if (!data) throw new Error('The kit has its icon font no more in its stylesheet')
      const source = Buffer.from(text!, 'base64')
      const file = this.emitFile({ type: 'asset', name: 'icons.woff2', source })
      return { code: code.replace(data, `__VITE_ASSET__${file}__`), map: null }
    },
  }
}
