import type { Rolldown } from 'vite'

/** These files of a build, all that they import, and the styles that come along. */
export function neededFiles(bundle: Rolldown.OutputBundle, names: string[]) {
  const styles = new Set<string>()
  // A set grows while it is read: the imports of imports, too, or they would cost a trip more.
  const scripts = new Set(names)
  for (const name of scripts) {
    const file = bundle[name]
    if (file?.type !== 'chunk') continue
    for (const next of file.imports) scripts.add(next)
    for (const style of file.viteMetadata?.importedCss ?? []) styles.add(style)
  }
  return { scripts: [...scripts], styles: [...styles] }
}
