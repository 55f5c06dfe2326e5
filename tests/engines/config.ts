import { defineConfig } from '@playwright/test'

// The demo back end serves the build that the other browser tests leave.
process.env.CLIENT = 'dist-tests'

export default defineConfig({
  testDir: '.',
  testMatch: 'engines.ts',
  outputDir: '../../test-results',
  fullyParallel: true,
  retries: 1,
  timeout: process.env.TOUR ? 0 : 300_000,
  expect: { timeout: 60_000 },
  reporter: 'list',
})
