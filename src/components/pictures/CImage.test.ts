/*
 * Mounts one CImage for the whole test and steers it through a shared `source` ref, so each step
 * starts from the state that the one before left. After a change of the ref or an event on the img
 * comes `nextTick`, since Vue renders later than the change.
 */
import { createApp, h, nextTick, ref } from 'vue'
import { expect, test } from 'vitest'
import CImage from './CImage.vue'

const source = ref<string>()
const place = document.createElement('div')
createApp(() => h(CImage, { src: source.value, type: 'course' })).mount(place)
const shown = () => place.querySelector('img')!.src

test('stands in for missing and broken pictures, until another one comes', async () => {
  const standIn = shown()
  expect(standIn).toContain('course')
  source.value = 'abc'
  await nextTick()
  expect(shown()).toContain('human/file/download?id=abc')
  place.querySelector('img')!.dispatchEvent(new Event('error'))
  await nextTick()
  expect(shown()).toBe(standIn)
  place.querySelector('img')!.dispatchEvent(new Event('error'))
  await nextTick()
  expect(shown()).toContain('data:image/gif')
  window.dispatchEvent(new Event('online'))
  await nextTick()
  expect(shown()).toContain('human/file/download?id=abc')
  source.value = 'pictures/a.png'
  await nextTick()
  expect(shown()).toContain('human/file/download?id=pictures/a.png')
  // A path is first asked for as an id; the error makes it a plain path on a server.
  place.querySelector('img')!.dispatchEvent(new Event('error'))
  await nextTick()
  expect(shown()).toMatch(/^https?:[^?]+\/pictures\/a\.png$/)
  source.value = 'https://cdn.example.com/a.png'
  await nextTick()
  expect(shown()).toBe('https://cdn.example.com/a.png')
})
