/*
 * Mounts the topic panel against a faked back end and switches from a category with one tag to one
 * with none. The heading for tags must go along with the tags themselves.
 */
import { createApp } from 'vue'
import { expect, test, vi } from 'vitest'
import { answer } from '../../../../tests/backEnd'
import { loadTexts } from '@/i18n'
import '@/store/screenModules'
import TopicPanel from './TopicPanel.vue'

test('a category without tags offers none', async () => {
  await loadTexts()
  // The id arrives in the question as a string, hence the comparison with '1'; any other category
  // gets an empty list.
  answer({
    'system/topic-type/front': [
      { id: 1, name: '岗位' },
      { id: 2, name: '生活' },
    ],
    'system/topic/select-front': ({ typeId }: { typeId: string }) =>
      typeId === '1' ? { items: [{ id: 3, name: '质量' }] } : { items: [] },
  })
  const host = document.createElement('div')
  const app = createApp(TopicPanel)
  app.mount(host)
  const headings = () => [...host.querySelectorAll('h3')].map((one) => one.textContent)
  const open = async (name: string) => {
    // The chips appear only after the answer, so the click has to wait for the name.
    await vi.waitFor(() => expect(host.textContent).toContain(name))
    const chips = [...host.querySelectorAll('button')]
    chips.find((one) => one.textContent === name)!.click()
  }
  await open('岗位')
  await vi.waitFor(() => expect(headings()).toEqual(['类别', '标签']))
  await open('生活')
  await vi.waitFor(() => expect(host.textContent).not.toContain('质量'))
  // Waits until no status is shown, so that the headings are judged after loading and not during
  // it.
  await vi.waitFor(() => expect(host.querySelector('.status')).toBeNull())
  expect(headings()).toEqual(['类别'])
  app.unmount()
  vi.unstubAllGlobals()
})
