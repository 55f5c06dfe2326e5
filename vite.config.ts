import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { kitStyles } from './build/kitStyles.ts'
import { remLengths } from './build/remLengths.ts'

export default defineConfig({
  base: './',
  plugins: [vue(), kitStyles()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: { postcss: { plugins: [remLengths()] } },
  define: { __VUE_PROD_DEVTOOLS__: 'false', __VUE_OPTIONS_API__: 'true' },
  build: {
    target: ['chrome87', 'safari14'],
    assetsInlineLimit: 2048,
    reportCompressedSize: false,
    rolldownOptions: {
      input: ['index', 'dingtalk-auth', 'wechat-auth', 'work-wechat-auth', 'free-auth'].map(
        (page) => fileURLToPath(new URL(`./${page}.html`, import.meta.url)),
      ),
    },
    // Shared by all pages it would be one more file at start; browsers without it manage.
    modulePreload: { polyfill: false },
  },
  test: {
    environment: 'happy-dom',
    include: ['{src,custom,build,demo}/**/*.test.ts'],
    setupFiles: ['tests/page.ts'],
    server: { deps: { inline: ['vant'] } },
    restoreMocks: true,
  },
})
