import type { Page } from '@playwright/test'
import { expect } from './fixtures'
import { DOUBLE } from './touch'

interface Node {
  ignored: boolean
  role?: { value?: string }
  name?: { value?: string }
  properties?: { name: string; value: { value?: unknown } }[]
  backendDOMNodeId?: number
}

type Name = string | RegExp

/** A screen reader tells what changes within a region that it knows, and an alert as soon as it is there. */
function listen(): void {
  // Pages in frames have words of their own.
  if (window.parent !== window) return
  const announced: string[] = []
  Object.assign(window, { announced })
  const told = new WeakMap<Element, string>()
  const hear = () => {
    for (const region of document.querySelectorAll(
      '[role=status], [role=alert], [role=log], [aria-live]',
    )) {
      if (region.closest('[inert], [aria-hidden=true]')) continue
      const text = region.textContent!.trim()
      const before = told.get(region) ?? (region.matches('[role=alert]') ? '' : text)
      told.set(region, text)
      if (text && text !== before) announced.push(text)
    }
  }
  const changes = { subtree: true, childList: true, characterData: true }
  new MutationObserver(hear).observe(document, changes)
}

/**
 * A member who sees nothing: finds what is there by the browser's accessibility tree alone, and touches the middle
 * of what has the name, as VoiceOver does.
 */
export async function screenReader(page: Page) {
  await page.addInitScript(listen)
  const session = await page.context().newCDPSession(page)

  async function tree(): Promise<Node[]> {
    const { nodes } = await session.send('Accessibility.getFullAXTree')
    return (nodes as Node[]).filter(({ ignored }) => !ignored)
  }
  const nameOf = ({ name }: Node) => String(name?.value ?? '').trim()
  const isCalled = (node: Node, name: Name) =>
    typeof name === 'string' ? nameOf(node) === name : name.test(nameOf(node))
  const has = (node: Node, property: string) =>
    node.properties?.some(({ name, value }) => name === property && value.value) ?? false

  async function find(role: string, name: Name): Promise<Node> {
    let found: Node | undefined
    await expect(async () => {
      const all = (await tree()).filter((node) => node.role?.value === role)
      found = all.find((node) => isCalled(node, name) && !has(node, 'disabled'))
      expect(found, `${role} ${name} among ${all.map(nameOf).join(' | ')}`).toBeTruthy()
    }).toPass({ timeout: 20_000 })
    return found!
  }

  let touchedAt = 0
  return {
    find,
    /** What has that role now. */
    names: async (role: string) =>
      (await tree())
        .filter((node) => node.role?.value === role && !has(node, 'disabled'))
        .map(nameOf),
    /** All that it could read now, as "role name". */
    read: async () => (await tree()).map((node) => `${node.role?.value} ${nameOf(node)}`),
    async touch(role: string, name: Name): Promise<void> {
      let [x, y] = [0, 0]
      // Nobody hears a name and touches it while it still moves.
      await expect(async () => {
        const before = [x, y]
        const { backendDOMNodeId: backendNodeId } = await find(role, name)
        await session.send('DOM.scrollIntoViewIfNeeded', { backendNodeId })
        const { quads } = await session.send('DOM.getContentQuads', { backendNodeId })
        const [left, top, , , right, bottom] = quads[0]!
        ;[x, y] = [(left! + right!) / 2, (top! + bottom!) / 2]
        expect([x, y]).toEqual(before)
      }).toPass({ intervals: [100], timeout: 20_000 })
      // Each touch is meant for itself.
      await page.waitForTimeout(Math.max(0, touchedAt + DOUBLE - Date.now()))
      await page.touchscreen.tap(x, y)
      touchedAt = Date.now()
    },
    /** By the keyboard that opens with the field. */
    async write(name: Name, text: string): Promise<void> {
      await this.touch('textbox', name)
      await page.keyboard.type(text)
    },
    /** It goes on from there. */
    isAt: (role: string, name: Name): Promise<void> =>
      expect(async () => {
        const at = (await tree()).findLast((node) => has(node, 'focused'))!
        expect(at.role?.value, nameOf(at)).toBe(role)
        expect(isCalled(at, name), nameOf(at)).toBe(true)
      }).toPass({ timeout: 20_000 }),
    /** It was told so by itself. */
    hears: (text: string | RegExp): Promise<void> =>
      expect
        .poll(() => page.evaluate(() => (window as unknown as { announced: string[] }).announced))
        .toContainEqual(expect.stringMatching(text)),
  }
}
