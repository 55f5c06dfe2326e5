import { execFileSync } from 'node:child_process'
import { defineConfig } from '@playwright/test'

/** Chromium by setting, or the one on the path: no browser of Playwright's own is installed. */
function chromium(): string {
  const set = process.env.CHROMIUM
  return (
    set ||
    execFileSync('sh', ['-c', 'command -v chromium chromium-browser google-chrome | head -n 1'], {
      encoding: 'utf8',
    }).trim()
  )
}

// The demo back end serves this build of the client.
process.env.CLIENT = 'dist-tests'

export default defineConfig({
  testDir: 'tests',
  testMatch: '**/*.spec.ts',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  // A busy machine may miss a deadline once; what needed the second try is listed as flaky.
  retries: 1,
  // Long enough for a machine with other work.
  timeout: 120_000,
  expect: { timeout: 20_000 },
  reporter: [['list', { printSteps: false }]],
  use: {
    viewport: { width: 375, height: 812 },
    deviceScaleFactor: 2,
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    trace: 'retain-on-failure',
    launchOptions: { executablePath: chromium() },
  },
})
