import type { Plugin } from 'postcss'

const KIT_BASE = /[\\/]vant[\\/]es[\\/]style[\\/]base\.css$/

/** The kit takes the ring away from whatever has the focus; the client's own styles decide about that. */
export function kitFocus(): Plugin {
  return {
    postcssPlugin: 'kit-focus',
    Once(sheet) {
      if (!KIT_BASE.test(sheet.source?.input.file ?? '')) return
      sheet.walkDecls('outline', (ring) => void ring.parent?.remove())
    },
  }
}
