import { defineConfig } from '@playwright/test'
import { chromiumPath } from './scripts/chromium'

// The demo back end serves this build of the client.
process.env.CLIENT = 'dist-tests'

export default defineConfig({
  testDir: 'tests',
  testMatch: '**/*.spec.ts',
  fullyParallel: true,
  // More would wait for the processor, fewer for the pages.
  workers: '90%',
  forbidOnly: Boolean(process.env.CI),
  // A busy machine may miss a deadline once; what needed the second try is listed as flaky.
  retries: 1,
  // Long enough for a machine with other work.
  timeout: 120_000,
  expect: { timeout: 20_000 },
  reporter: [['list', { printSteps: false }]],
  use: {
    viewport: { width: 375, height: 812 },
    deviceScaleFactor: 1,
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    // Recording each step takes a third of the time; what failed is repeated with it.
    trace: 'on-first-retry',
    launchOptions: {
      executablePath: chromiumPath(),
      args: [
        '--disable-gpu',
        // A page lives for seconds: faster code would come too late for it.
        '--js-flags=--no-opt --no-maglev --no-sparkplug',
        // Without these the browser also loads pages of its own beside each tab.
        '--disable-features=WebUIOmniboxPopup,WebUIOmniboxAimPopup,WebUIOmniboxFullPopup',
      ],
    },
  },
})
