import type { Rolldown } from 'vite'

/** The file of a build with this module, whose path begins in `src/`. */
export function fileOf(bundle: Rolldown.OutputBundle, module: string): string {
  const file = Object.values(bundle).find(
    (one) =>
      one.type === 'chunk' &&
      one.moduleIds.some((id) => id.split('?')[0]!.endsWith(`/src/${module}`)),
  )
  if (!file) throw new Error(`The build has no file for ${module}`)
  return file.fileName
}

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
