import { KeepAlive, createApp, h, nextTick, ref } from 'vue'
import { expect, test } from 'vitest'
import CacheView from './CacheView.vue'

// `KeepAlive` only deactivates the screen when `isHere` turns false, so the box can't rely on
// being unmounted.
test('the box goes with its screen, though the clearing goes on', async () => {
  const isHere = ref(true)
  const box = ref<InstanceType<typeof CacheView>>()
  const Other = { render: () => null }
  createApp(() => h(KeepAlive, () => (isHere.value ? h(CacheView, { ref: box }) : h(Other)))).mount(
    document.createElement('div'),
  )

  // This clearing never settles, so its end can't be what removes the box.
  void box.value!.open(12, () => new Promise(() => {}))
  await nextTick()
  expect(document.body.textContent).toContain('清除缓存(12)k')
  isHere.value = false
  await expect.poll(() => document.body.textContent).not.toContain('清除缓存')
})
