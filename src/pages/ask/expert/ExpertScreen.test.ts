/*
 * Mounts the expert page with the real store and a router in memory, while the back end's answers
 * come from a table. The tests check what a refused expert page says, and who is offered to follow
 * and subscribe.
 */
import { createApp, h } from 'vue'
import { RouterView, createMemoryHistory, createRouter } from 'vue-router'
import { beforeAll, expect, test } from 'vitest'
import { answer, refused } from '../../../../tests/backEnd'
import { rootVm, setVm } from '@/commons/session/setVm'
import { loadTexts, texts } from '@/i18n'
import '@/store/screenModules'
import { store } from '@/store/store'
import ExpertScreen from './ExpertScreen.vue'

beforeAll(() => loadTexts())

/** Opens the page of the expert whose member has the id 5. */
async function open(expert: unknown): Promise<HTMLElement> {
  // Set before the page is mounted, so that its first requests already find their answers.
  answer({ 'ask-bar/expert/front/5': expert, 'ask-bar/discuss/expert-discuss': [] })
  const routes = [{ path: '/expertDetails/:id', component: ExpertScreen }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  setVm({ $store: store, $router: router })
  await router.push('/expertDetails/5')
  const place = document.createElement('div')
  createApp(() => h(RouterView))
    .use(router)
    .mount(place)
  // Never attached to the document, so the tests search this element instead.
  return place
}

test('the page of a frozen expert says why it is empty, and offers no second try', async () => {
  const place = await open(refused(70307))
  await expect.poll(() => place.textContent).toContain(texts.errorCodeStrings[70307])
  expect(place.textContent).not.toContain(
    texts.componentsStrings.componentsStatusComponentsLoadAgain,
  )
})

// The second value is the signed-in member's id. The expert's member is 5, so 1 sees both offers
// and 5 sees neither.
test.each([
  ['others may', '1', true],
  ["the experts themselves can't", '5', false],
])('%s follow an expert and subscribe to them', async (_, id, isOffered) => {
  store.state.login.isLogin = true
  rootVm.global.currentUser = { id }
  const member = { id: '5', fullName: '孙婉清' }
  const place = await open({ id: 'e5', member, subscription: 1, subscriptionIntegral: 30 })
  // Wait for the name first: while the page still loads, missing buttons would prove nothing.
  await expect.poll(() => place.textContent).toContain('孙婉清')
  // The second pattern is anchored, so a button saying 已关注 doesn't count as an offer to follow.
  expect([/订阅（30积分）/, /^关注/].map((offer) => hasButton(place, offer))).toEqual([
    isOffered,
    isOffered,
  ])
})

const hasButton = (place: HTMLElement, name: RegExp) =>
  [...place.querySelectorAll('button')].some(({ textContent }) => name.test(textContent.trim()))
