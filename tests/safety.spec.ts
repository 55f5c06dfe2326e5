import type { Page } from '@playwright/test'
import type { Demo } from '../demo/server'
import { expect, signIn, test } from './fixtures'

/** What a member can write in a text, and put in a file that they upload. */
const MARK = 'stolen'
const script = `parent.document.title='${MARK}'`
const hostile = (demo: Demo) =>
  [
    '<p class="text-center">先看这里</p>',
    `<script>${script}</script><img src="/none" onerror="${script}"><svg onload="${script}"></svg>`,
    `<iframe src="${demo.url}/files/upload-x.xml"></iframe>`,
    `<iframe srcdoc="<script>${script}</script>"></iframe>`,
    '<div class="van-overlay notice hundred-percent-page" style="position:fixed;inset:0;z-index:9999">登录已过期</div>',
    '<div style="margin:-3000px;padding:3000px;background:#fff;box-shadow:0 0 0 9999px #fff"></div>',
    `<a href="javascript:${script}">一</a>`,
    '<a href="data:text/html,stolen" target="_top">二</a>',
    '<form action="https://evil.example"><button>三</button></form>',
    `<a href="${demo.url}/files/upload-x.xml" target="_top">原文</a>`,
    `<a href="${demo.url}/app/wechat/#/pclogin?id=desktop-1">四</a>`,
  ].join('')

/** A file that got into the store before such files were refused, and is served without a policy. */
async function upload(page: Page) {
  const page_ = `<html xmlns="http://www.w3.org/1999/xhtml"><script>${script}</script></html>`
  await page.route('**/files/upload-x.xml', (route) =>
    route.fulfill({ contentType: 'text/xml', body: page_ }),
  )
}

const places: [name: string, address: string, write: (demo: Demo, text: string) => void][] = [
  [
    "a live session's description",
    'activity/gensee/live-2',
    ({ state }, text) => {
      state.live.sessions.find(({ id }) => id === 'live-2')!.genseeDesc = text
    },
  ],
]

for (const [name, address, write] of places) {
  test(`a hostile text stays a text: ${name}`, async ({ page, demo }) => {
    await upload(page)
    write(demo, hostile(demo))
    await signIn(page, demo)
    await page.goto(`#/${address}`)
  })
}
