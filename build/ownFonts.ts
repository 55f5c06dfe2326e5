import type { Plugin } from 'postcss'

/** The UI kit's icons lie in its stylesheet; the copy on a site of its maker's is never asked for. */
export const ownFonts = (): Plugin => ({
  postcssPlugin: 'own-fonts',
  Declaration: {
    src(declaration) {
      declaration.value = declaration.value.replace(
        /,\s*url\((["']?)(?:https?:)?\/\/[^)]*\)\s*(?:format\([^)]*\))?/g,
        '',
      )
    },
  },
})
