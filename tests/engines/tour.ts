/*
 * Visits the client's screens from within one running page, by pushing addresses to the client's
 * own router. The routes come from the Vue app, `addresses` turns them into places to visit, and
 * `stands` is polled in the page until each has arrived. Troubles are collected, not thrown, so
 * one bad screen doesn't end the tour.
 */
import { mkdirSync } from 'node:fs'
import { setTimeout as wait } from 'node:timers/promises'
import { expect } from '@playwright/test'
import type { App } from 'vue'
import type { Router } from 'vue-router'
import { addresses } from '../screens'
import type { Engine } from './engine'

declare global {
  interface Window {
    router: Router
    leftPath: string
  }
}

/** Opens every screen, takes its picture, and names those that threw something or stayed empty. */
export async function tour(engine: Engine, site: string, folder: string): Promise<string[]> {
  mkdirSync(folder, { recursive: true })
  const known = () =>
    engine.run(() => {
      const root = document.getElementById('app') as unknown as { __vue_app__: App }
      window.router = root.__vue_app__.config.globalProperties.$router as Router
      return window.router.getRoutes().flatMap(({ path, redirect }) => (redirect ? [] : path))
    })
  // A list taken too early would leave screens out unnoticed.
  await expect.poll(async () => (await known()).length).toBeGreaterThan(150)

  const troubles: string[] = []
  const all = new Set((await known()).flatMap((path) => addresses(path, site)))
  for (const address of all) {
    if (!address.includes(process.env.SCREEN ?? '')) continue
    // `open` isn't called during the tour, so the list only grows: with 2 errors before and 5
    // after, the last three belong to this address.
    const before = (await engine.errors()).length
    await engine.run((to) => {
      // Has to be noted before the push, because `stands` compares against it. The push isn't
      // awaited: it may hang on a question that `stands` must first answer.
      window.leftPath = window.router.currentRoute.value.fullPath
      void window.router.push(to)
    }, address)
    await expect
      .poll(() => engine.run(stands), { message: address })
      .toBe(true)
      .catch(() => troubles.push(`${address} is empty`))
    // Pictures and what slides in.
    await wait(400)
    // '/exam/list?id=1' loses its query and becomes '-exam-list'; the slice then drops the leading
    // dash.
    const name = address.split('?')[0]!.replace(/[^\w%-]+/g, '-')
    await engine.picture(`${folder}/${name.slice(1, 60)}.png`)
    const thrown = (await engine.errors()).slice(before)
    troubles.push(...thrown.map((error) => `${address}: ${error}`))
  }
  return troubles
}

/** Runs in the page: whether the next screen shows something. Some ask before they are left. */
function stands(): boolean {
  const leave = [...document.querySelectorAll<HTMLElement>('[role=dialog] button')]
  leave.find(({ textContent }) => textContent!.trim() === '确定')?.click()
  const screen = document.querySelector('.app-main > *')
  const isShown = screen?.textContent?.trim() || screen?.querySelector('img, svg, iframe, canvas')
  const hasArrived = window.router.currentRoute.value.fullPath !== window.leftPath
  return Boolean(hasArrived && isShown && !document.getElementById('eLoading'))
}
