interface Linked {
  files: string[]
  /** By the beginning of their address, the places of their files. */
  screens: [address: string, files: number[]][]
}

/** A link names its screen at once: what that needs is on its way while the client starts. */
export function fetchLinked(): void {
  const content = document.querySelector<HTMLMetaElement>('meta[name="linked-files"]')?.content
  if (!content) return
  const { files, screens } = JSON.parse(content) as Linked
  const path = window.location.hash.slice(1)
  for (const place of screens.find(([address]) => path.startsWith(address))?.[1] ?? []) {
    const isStyle = files[place]!.endsWith('css')
    const link = document.createElement('link')
    link.rel = isStyle ? 'preload' : 'modulepreload'
    if (isStyle) link.as = 'style'
    link.crossOrigin = ''
    link.href = `./${files[place]}`
    document.head.append(link)
  }
}
