import { expect, test } from 'vitest'
import { store } from '../store'

test.each([7, '7'])('a session that lasts for %j days begins', (expire) => {
  const session = { expire: expire as number, tokenType: 'Bearer', accessToken: 'a1' }
  store.commit('USER_SIGNIN', session)
  expect(document.cookie).toContain('Bearer__a1')
  store.commit('USER_SIGNOUT')
})
