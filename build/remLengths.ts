import type { Plugin } from 'postcss'

/** Layout width that stylesheets are written for, and the root font size it gives. */
const ROOT_PX = (20 * 375) / 320

/**
 * Turns lengths written in px for a screen 375 wide into rem, so that they scale with the screen.
 * Hairlines of 1px stay; a length that must not scale is written as so many times 1px.
 */
export function remLengths(): Plugin {
  return {
    postcssPlugin: 'rem-lengths',
    Declaration(declaration) {
      // The loading screen of a page is there before anything scales.
      if (declaration.source?.input.file?.includes('.html')) return
      if (!declaration.value.includes('px') || declaration.value.includes('url(')) return
      declaration.value = declaration.value.replace(
        /(?<![\w#-])(-?\d*\.?\d+)px\b/g,
        (length, px) =>
          Math.abs(Number(px)) <= 1 ? length : `${Number((Number(px) / ROOT_PX).toFixed(5))}rem`,
      )
    },
  }
}
