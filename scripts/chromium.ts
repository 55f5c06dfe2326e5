import { execFileSync } from 'node:child_process'

/**
 * Chromium by setting, or the one on the path: no browser of Playwright's own is installed. The one that never
 * has a window takes half the processor time.
 */
export function chromiumPath(): string {
  const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome']
  const search = names.map((name) => `command -v ${name}`).join(' || ')
  return process.env.CHROMIUM || execFileSync('sh', ['-c', search], { encoding: 'utf8' }).trim()
}
