/*
 * Mounts the report form on reactive props, sends one report, switches to a second and writes
 * again before the first answer arrives. The form must empty itself on the switch, then neither
 * close nor lose the new text when that answer comes.
 */
import { createApp, h, nextTick, reactive } from 'vue'
import { expect, test, vi } from 'vitest'
import { loadTexts } from '@/i18n'
import TipoffComment from './TipoffComment.vue'

test('the late answer to one report leaves the next one open, with what was written', async () => {
  await loadTexts()
  let arrive = () => {}
  const host = reactive({
    visible: true,
    options: { id: 'first' },
    requiredText: false,
    // Hands the promise's resolver to `arrive`, so the test decides when the answer comes.
    reportResult: () => new Promise<void>((resolve) => (arrive = resolve)),
    onChangeVisible: vi.fn(),
  })
  const app = createApp(() => h(TipoffComment, { ...host }))
  app.mount(document.createElement('div'))
  await nextTick()
  const field = document.querySelector('textarea')!
  const write = async () => {
    document.querySelector<HTMLElement>('[role=radio]')!.click()
    field.value = 'Spam'
    field.dispatchEvent(new Event('input'))
    await nextTick()
  }
  await write()
  document.querySelector('form')!.requestSubmit()
  await nextTick()
  host.options = { id: 'second' }
  await nextTick()
  expect(field.value).toBe('')
  await write()
  arrive()
  // Lets the pending promise callbacks run first; checked sooner, the form might not have reacted
  // yet.
  await new Promise((resolve) => setTimeout(resolve))
  expect(host.onChangeVisible).not.toHaveBeenCalled()
  expect(field.value).toBe('Spam')
  app.unmount()
})
