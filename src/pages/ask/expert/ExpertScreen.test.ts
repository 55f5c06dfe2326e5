import { createApp, h } from 'vue'
import { RouterView, createMemoryHistory, createRouter } from 'vue-router'
import { expect, test } from 'vitest'
import { answer, refused } from '../../../../tests/backEnd'
import { setVm } from '@/commons/session/setVm'
import { loadTexts, texts } from '@/i18n'
import '@/store/screenModules'
import { store } from '@/store/store'
import ExpertScreen from './ExpertScreen.vue'

test('the page of a frozen expert says why it is empty, and offers no second try', async () => {
  answer({ 'ask-bar/expert/front/5': refused(70307) })
  await loadTexts()
  const routes = [{ path: '/expertDetails/:id', component: ExpertScreen }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  setVm({ $store: store, $router: router })
  await router.push('/expertDetails/5')
  const place = document.createElement('div')
  createApp(() => h(RouterView))
    .use(router)
    .mount(place)
  await expect.poll(() => place.textContent).toContain(texts.errorCodeStrings[70307])
  expect(place.textContent).not.toContain(
    texts.componentsStrings.componentsStatusComponentsLoadAgain,
  )
})
