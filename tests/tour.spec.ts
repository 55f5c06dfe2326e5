import type { App } from 'vue'
import type { Router } from 'vue-router'
import { expect, signIn, test } from './fixtures'

/**
 * Opens every screen of the route table. Each shows something, throws nothing, misses no text and asks
 * nothing that the back end doesn't know. The pictures in `tests/shots` are for people to look at.
 */

/** These lead on by themselves, or out of the client. */
const PASSING = new Set(['/', '/home', '/prestart', '/startAD', '/transfer', '/qrScan'])

for (const language of ['zh', 'en'] as const) {
  test(`tour in ${language}`, async ({ page, demo }) => {
    test.setTimeout(900_000)
    await signIn(page, demo)
    await page.addInitScript(
      (chosen) => localStorage.setItem('LanguageSelection', chosen),
      language,
    )
    await page.goto('')
    await expect(page.locator('.app-main > *')).not.toBeEmpty()
    const paths = await page.evaluate(() => {
      const root = document.getElementById('app') as unknown as { __vue_app__: App }
      const router = root.__vue_app__.config.globalProperties.$router as Router
      return router.getRoutes().flatMap(({ path, redirect }) => (redirect ? [] : path))
    })
    expect(paths.length).toBeGreaterThan(150)

    for (const path of paths) {
      if (PASSING.has(path)) continue
      const address = path.replace(/:\w+(\([^)]*\))?\??/g, '1')
      await test.step(address, async () => {
        await page.evaluate((to) => (window.location.hash = to), address)
        const screen = page.locator('.app-main > *')
        await expect(screen).not.toBeEmpty()
        await expect(page.locator('#eLoading')).toHaveCount(0, { timeout: 25_000 })
        const said = await screen.innerText()
        expect.soft(said, address).not.toMatch(/undefined|\[object|NaN|\bnull\b|\{\d\}/)
        const name = address.replace(/\W+/g, '-').replace(/^-/, '')
        await page.screenshot({ path: `tests/shots/${language}/${name}.png`, scale: 'css' })
      })
    }
  })
}
