/*
 * Mounts the question box in a host whose question changes while an answer is still pending. The
 * late answer mustn't call `onClose`; a third question, answered while it is shown, proves that
 * closing works at all.
 */
import { createApp, h, nextTick, shallowReactive } from 'vue'
import { expect, test, vi } from 'vitest'
import { loadTexts } from '@/i18n'
import AskText from './AskText.vue'

test('the late answer to one question closes no other', async () => {
  await loadTexts()
  // Each submitted question puts its own resolver here. The second is never submitted, so the
  // first `arrive(true)` still answers the first.
  let arrive = (_: boolean) => {}
  const answer = () => new Promise<boolean>((resolve) => (arrive = resolve))
  const ask = (title: string) => ({ title, message: '', value: 'why', max: 9, needed: '', answer })
  const host = shallowReactive({ question: undefined as unknown, onClose: vi.fn() })
  const app = createApp(() => h(AskText, { ...host } as never))
  app.mount(document.createElement('div'))
  const confirm = async (title: string) => {
    host.question = ask(title)
    await nextTick()
    await nextTick()
    document.querySelector('form')!.requestSubmit()
  }
  await confirm('first')
  host.question = ask('second')
  arrive(true)
  // A timer runs after the pending promise callbacks; checked sooner, a wrong close could go
  // unnoticed.
  await new Promise((resolve) => setTimeout(resolve))
  expect(host.onClose).not.toHaveBeenCalled()
  await confirm('third')
  arrive(true)
  await vi.waitFor(() => expect(host.onClose).toHaveBeenCalledOnce())
  app.unmount()
})
