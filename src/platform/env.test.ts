import { expect, test, vi } from 'vitest'

const MAC = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15'

test.each([
  ['iPad that calls itself a Mac', 'MacIntel', MAC, 5, true, false],
  ['Mac', 'MacIntel', MAC, 0, false, true],
  ['iPhone', 'iPhone', 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X)', 5, true, false],
  ['Android phone', 'Linux armv81', 'Mozilla/5.0 (Linux; Android 10)', 5, false, false],
  ['Linux desktop', 'Linux x86_64', 'Mozilla/5.0 (X11; Linux x86_64)', 0, false, true],
])('%s', async (_, platform, userAgent, maxTouchPoints, isIOS, isBrowser) => {
  vi.resetModules()
  vi.stubGlobal('navigator', { platform, userAgent, maxTouchPoints })
  expect(await import('./env')).toMatchObject({ isIOS, isBrowser })
})
