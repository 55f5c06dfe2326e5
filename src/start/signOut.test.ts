/*
 * Checks when a sign-out empties the store, with the real store and a router that lives in memory.
 * The setup signs a member in and fills four modules; the tests then sign out on different paths
 * and compare what is left with the empty values.
 */
import { beforeEach, expect, test } from 'vitest'
import { nextTick } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { setVm } from '@/commons/session/setVm'
import '@/store/screenModules'
import { store } from '@/store/store'
import { followSignOut } from './signOut'

const component = {}
const router = createRouter({
  history: createMemoryHistory(),
  routes: [
    { path: '/home', component },
    { path: '/login', component },
    { path: '/paper', component },
  ],
})
setVm({ $store: store, $router: router })
followSignOut(store, router)

const entered = { id: '1', uid: 'u', isLecturer: true, supplyType: 2 }
const left = () => [
  store.state.gensee.entered,
  store.state.home.homeNewDatas,
  store.state.search.searchTextVuex,
  store.state.profile.isLecturer,
]
/**
 * What a reset store gives, in the order in which `left` reads it.
 */
const nothing = [null, [], '', false]

beforeEach(async () => {
  // A reset that still waits for a step gets it here, before the state is filled anew.
  await router.push('/login')
  await nextTick()
  store.commit('USER_SIGNIN', { expire: 1, tokenType: 'Bearer', accessToken: 'a' })
  store.commit('SET_ENTERED_LIVE', { ...entered, playTerminal: 0, isSpectator: false })
  store.commit('HOME_SET_NEW_DATAS', [{ id: 'n', title: 'internal', createTime: 0 }])
  store.commit('SEARCH_SET_SEARCH_TEXT_VUEX', 'salary')
  store.commit('SET_ISLECTURER_VAL', true)
  store.commit('CHANGE_AFTER_ROUTER_PATH', '/course')
})

test('a page that visitors may see loses what it knew of the member at once', async () => {
  await router.push('/home')
  store.commit('USER_SIGNOUT')
  expect(left()).toEqual(nothing)
  // The path to go on to after a login outlives the reset.
  expect(store.state.login).toMatchObject({ isLogin: false, afterRouterPath: '/course' })
})

test('another screen keeps its state until it has gone', async () => {
  await router.push('/paper')
  store.commit('USER_SIGNOUT')
  // The search text stands for the rest: it alone would be '' after a reset.
  expect(left()).not.toContain('')
  await router.push('/login')
  // The hook waits a tick of its own after the step before it resets.
  await nextTick()
  expect(left()).toEqual(nothing)
})

test('a member who has signed in meanwhile loses nothing', async () => {
  await router.push('/paper')
  store.commit('USER_SIGNOUT')
  // Being signed in again makes the next step drop the pending reset.
  store.commit('USER_SIGNIN', { expire: 1, tokenType: 'Bearer', accessToken: 'b' })
  await router.push('/home')
  await nextTick()
  expect(left()).toContain('salary')
})
