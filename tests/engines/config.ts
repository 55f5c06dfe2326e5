import { defineConfig } from '@playwright/test'
import usual from '../../playwright.config'

// The demo back end serves the build that the other browser tests leave.
process.env.CLIENT = 'dist-tests'
process.env.OLD_CHROMIUM = '80'

const { viewport, hasTouch, isMobile, locale } = usual.use!

/** Flows that compose a word, which nobody can tell this browser to do. */
const COMPOSED =
  /every kind of question|two devices: the later one|still being composed|keyboard still holds/

export default defineConfig({
  testDir: '..',
  projects: [
    { name: 'engines', testMatch: 'engines/engines.ts' },
    {
      name: 'exams and texts in Chromium 80',
      testMatch: process.env.TOUR
        ? []
        : ['examKeeping.spec.ts', 'examPaper.spec.ts', 'texts.spec.ts'],
      grepInvert: COMPOSED,
      use: { viewport: viewport!, hasTouch: hasTouch!, isMobile: isMobile!, locale: locale! },
    },
  ],
  outputDir: '../../test-results',
  fullyParallel: true,
  retries: 1,
  timeout: process.env.TOUR ? 0 : 300_000,
  expect: { timeout: 60_000 },
  reporter: 'list',
})
