import { expect, test, vi } from 'vitest'
import { http } from '@/commons/network/http'
import { getSignCountDatas } from './classActions'

test.each([
  [1, { 1: 5, 2: 1 }, [6, 5, 1, 0, 0]],
  [undefined, { 0: 9, 3: 2, 4: 1 }, [9, 0, 0, 1, 2]],
  ['0', { 0: 9 }, [0, 0, 0, 0, 0]],
])('sign-ins %s, counted %o', async (isOpenSign, counts, expected) => {
  vi.spyOn(http, 'get').mockResolvedValue(counts)
  const tabItems = expected.map(() => ({ name: '', num: 1 }))
  await getSignCountDatas({}, { id: 'c', isOpenSign, tabItems })
  expect(tabItems.map(({ num }) => num)).toEqual(expected)
})
