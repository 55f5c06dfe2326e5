/*
 * Runs the mall's actions and mutations through the real store against a faked back end. The cases
 * cover which price bounds are sent, how an order in progress follows the lists of addresses and
 * stations, and how empty detail answers become failures.
 */
import { expect, test } from 'vitest'
import { answer } from '../../../tests/backEnd'
import '@/store/screenModules'
import { store } from '@/store/store'

test.each([
  [{ integralStart: 0, integralEnd: 500 }, { integralEnd: '500' }],
  [{ integralStart: 0, integralEnd: 0 }, {}],
  [{ integralStart: 10, integralEnd: '' }, { integralStart: '10' }],
])('goods within %o', async (range, sent) => {
  // `answer` returns the addresses that were asked for, and the query is read back from the first
  // of them.
  const asked = answer({ 'exam/mall/goods-front/page': { items: [] } })
  // The "&" and "#" in the name would cut the query short if they were not encoded.
  const query = { id: '', page: 1, pageSize: 20, shelfTimeSort: 0, name: 'a&b#c' }
  await store.dispatch('getGoodsList', { ...query, ...range })
  expect(Object.fromEntries(new URLSearchParams(asked[0]!.split('?')[1]))).toEqual({
    id: '',
    page: '1',
    pageSize: '20',
    shelfTimeSort: '0',
    name: 'a&b#c',
    ...sent,
  })
})

test('an order keeps no address and no station that has gone', async () => {
  const { integralMall: mall } = store.state
  const address = { id: 1, recipient: 'a', recipientNumber: '1', recipientAddress: 'old' }
  const choice = { selPickupArea: 'north', selPickupPoint: 'gate', curSelAddress: address }
  store.commit('SET_ORDER_INFO', { ...mall.orderInfo, ...choice })
  // The id comes back as text where the chosen address has the number 1; both must count as the
  // same record.
  store.commit('SET_ADDRESS_LIST', [{ ...address, id: '1', recipientAddress: 'new' }])
  // The area "north" still has a station, so it stays, but "gate" is no longer among its names and
  // is cleared.
  store.commit('SET_PICKUPSTATION_LIST', [{ id: 1, area: 'north', name: 'door' }])
  expect(mall.orderInfo).toMatchObject({
    curSelAddress: { recipientAddress: 'new' },
    selPickupArea: 'north',
    selPickupPoint: '',
  })
  // Some back ends answer nothing where there are no addresses.
  answer({ 'human/mall/receiving-address/personal': undefined })
  await store.dispatch('getAddressList')
  expect(mall.orderInfo.curSelAddress).toBeNull()
})

test.each([
  ['get_goods_detail', 7, 'exam/mall/goods-front/7'],
  ['getNoticeDetails', 7, 'exam/mall/announcement/7'],
  ['getOrderDetails', { id: 7 }, 'exam/mall/order-front/order-detail'],
  ['lotteryDetail', 7, 'microclass/lottery-record/7'],
  ['getLotteryInfo', { id: 7 }, 'microclass/front/lottery-activity/activity-info/7'],
  ['getMatchDetail', { id: 7 }, 'microclass/competition/detail/7'],
  ['worksDeatil', 7, 'microclass/works-front/7'],
])('%s: what the back end knows nothing of is gone', async (name, wanted, path) => {
  // A null answer is a successful request without a record, so the 404 expected below comes from
  // the client itself.
  answer({ [path]: null })
  const asked = (store.dispatch as (...of: unknown[]) => Promise<unknown>)(name, wanted)
  await expect(asked).rejects.toMatchObject({ status: 404 })
})
