import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { askFirst } from './build/askFirst.ts'
import { compiledAtOnce } from './build/compiledAtOnce.ts'
import { entryTrouble } from './build/entryTrouble.ts'
import { iconFont } from './build/iconFont.ts'
import { linkedFiles } from './build/linkedFiles.ts'
import { kitFocus } from './build/kitFocus.ts'
import { kitOrder } from './build/kitOrder.ts'
import { kitStyles } from './build/kitStyles.ts'
import { noShortSides, olderStyles } from './build/olderStyles.ts'
import { ownFonts } from './build/ownFonts.ts'
import { leanVuex } from './build/leanVuex.ts'
import { ownIcons } from './build/ownIcons.ts'
import { filesAhead } from './build/filesAhead.ts'
import { pdfFiles } from './build/pdfFiles.ts'
import { remLengths } from './build/remLengths.ts'
import { takenSettings } from './build/takenSettings.ts'
import { wholeFiles } from './build/wholeFiles.ts'

export default defineConfig(({ mode }) => ({
  base: './',
  plugins: [
    vue(),
    takenSettings(),
    kitStyles(),
    iconFont(),
    ownIcons(),
    leanVuex(),
    wholeFiles(),
    filesAhead(),
    linkedFiles(),
    askFirst(),
    entryTrouble(),
    pdfFiles(),
    compiledAtOnce(),
    noShortSides(),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: { postcss: { plugins: [kitFocus(), kitOrder(), ownFonts(), remLengths(), olderStyles()] } },
  // Screens of an organisation's own modules may be written by options.
  define: { __VUE_PROD_DEVTOOLS__: 'false', __VUE_OPTIONS_API__: 'true' },
  build: {
    // Browser tests have a client of their own, with a gallery of the shared components.
    outDir: mode === 'gallery' ? 'dist-tests' : 'dist',
    target: ['chrome80', 'safari14'],
    assetsInlineLimit: 2048,
    reportCompressedSize: false,
    // The PDF reader's worker; it loads with the first document.
    chunkSizeWarningLimit: 2000,
    rolldownOptions: {
      // Some of what is fetched ahead comes along with other files already.
      checks: { ineffectiveDynamicImport: false },
      input: ['index', 'dingtalk-auth', 'wechat-auth', 'work-wechat-auth', 'free-auth'].map(
        (page) => fileURLToPath(new URL(`./${page}.html`, import.meta.url)),
      ),
    },
    // Shared by all pages it would be one more file at start; browsers without it manage.
    modulePreload: { polyfill: false },
  },
  test: {
    environment: 'happy-dom',
    // A world of its own for each file, in workers that stay: their starts took most of the time.
    pool: 'vmThreads',
    include: mode === 'crowd' ? ['tests/bench/crowd.ts'] : ['{src,custom,build,demo}/**/*.test.ts'],
    setupFiles: ['tests/page.ts'],
    server: { deps: { inline: ['vant'] } },
    // Some tests load the whole store or a screen, which takes a busy machine a while.
    testTimeout: 120_000,
    hookTimeout: 120_000,
    expect: { poll: { timeout: 10_000 } },
    restoreMocks: true,
    clearMocks: true,
  },
}))
