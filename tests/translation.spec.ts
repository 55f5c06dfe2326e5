/*
 * Swaps text on the page for nested font elements, as a translating browser does, so that the app
 * may be left holding text nodes that are no longer in the document. The tests then check that
 * later wording still reaches the screen and that chart labels stay visible. `translate` must come
 * before the first navigation, since an init script only acts on documents loaded after it.
 */
import type { Page } from '@playwright/test'
import { expect, signIn, test } from './fixtures'
import { enterPaper, option } from './paper'
import { button } from './touch'

/** Does to a page what a browser's own translation does, but leaves the words as they are. */
const translate = (page: Page): Promise<unknown> =>
  page.addInitScript(() => {
    function work(place: Node): void {
      const walker = document.createTreeWalker(place, NodeFilter.SHOW_TEXT)
      // Gathered before anything is replaced, because a walker whose current node is detached
      // finds no next one. `nextNode` never returns the root, which may itself be the added text.
      const found = [place]
      while (walker.nextNode()) found.push(walker.currentNode)
      for (const text of found) {
        if (!(text instanceof Text) || !/\p{L}/u.test(text.data)) continue
        // The observer also sees the fonts inserted below; without this test their text would be
        // wrapped again endlessly.
        if (!text.isConnected || text.parentElement!.closest('font, script, style, [translate=no]'))
          continue
        const translation = document.createElement('font')
        translation.append(document.createElement('font'))
        translation.firstElementChild!.textContent = text.data
        text.replaceWith(translation)
      }
    }
    const changes = new MutationObserver((records) =>
      setTimeout(() => records.forEach(({ addedNodes }) => addedNodes.forEach(work)), 50),
    )
    document.addEventListener('DOMContentLoaded', () => {
      changes.observe(document.body, { childList: true, subtree: true })
    })
  })

test('a page that the browser translates still says what is asked', async ({ page, demo }) => {
  await translate(page)
  await signIn(page, demo)
  await enterPaper(page)
  await option(page, 1, 'A').tap()
  const box = page.getByRole('dialog')
  await page.goBack()
  await expect(box.locator('font font').first()).toBeVisible()
  await expect(box).toContainText('考试尚未结束')
  await button(page, '取消').tap()
  await button(page, '交卷').tap()
  await expect(box).toContainText('99题未答')
  await expect(box).not.toContainText('考试尚未结束')
})

test('a chart keeps its words on a page that the browser translates', async ({ page, demo }) => {
  await translate(page)
  await signIn(page, demo)
  await page.goto('#/gallery/Charts')
  await expect(page.locator('h1 font').first()).toBeVisible()
  // An HTML font inside SVG text isn't drawn, so a wrapped label would fail here.
  await expect(page.locator('svg').getByText('手机')).toBeVisible()
})
