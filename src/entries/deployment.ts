import { askPatiently } from './common'

/**
 * The deployment's settings, from the one place where they are edited: the marked block of the
 * client's main page.
 */
export async function deploymentSettings(): Promise<Partial<Deployment>> {
  const block = await askPatiently(async (signal) => {
    const reply = await fetch('./', { signal })
    const page = new DOMParser().parseFromString(await reply.text(), 'text/html')
    return [...page.scripts].find(({ text }) => /\bvar start\b/.test(text))
  })
  const script = document.createElement('script')
  script.text = block?.text ?? ''
  document.head.append(script)
  return window.deployment ?? {}
}
