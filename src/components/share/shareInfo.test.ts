/*
 * Checks the payloads built for WeChat, QQ and Weibo, and the invitation that wraps them for a
 * live session. The plug-in lookup is mocked, and for invitations the store is replaced by a
 * `dispatch` that answers by action name or by order of calls. The mock is shared between the
 * tests, so what one sets stays until another resets it.
 */
import { expect, test, vi } from 'vitest'
import { startPlugin } from '@/commons/plugin/plugins'
import { rootVm, setVm } from '@/commons/session/setVm'
import { packageJoinShareInfo, packageShareInfo } from './shareInfo'

vi.mock('@/commons/plugin/plugins', () => ({ startPlugin: vi.fn() }))

const item = {
  thumb: 'static/cover.png',
  title: 'Safety basics',
  id: 'c1',
  description: 'For everyone',
  media: { webpageUrl: 'https://learn.example.com/x?token=secret&id=1&access_token=secret' },
  businessType: 1,
}
const templates = { weibo: { code: 'weibo', content: 'Look' } }

test('one item for three plug-ins', () => {
  const plugins = {
    WECHAT: { scenes: { friend: 0, timeline: 1 } },
    QQ: { clients: { qq: 2 }, scenes: { zone: 3 } },
  }
  // Answers by the plug-in asked for, so WeChat and QQ get different scene numbers and a mix-up
  // would show in the payloads.
  vi.mocked(startPlugin).mockImplementation(
    ((_: string, options: { iosParams: 'QQ' }) => plugins[options.iosParams]) as never,
  )
  const title = '【课程】Safety basics'
  const image = 'https://learn.example.com/app/wechat/static/cover.png'
  const url = 'https://learn.example.com/x?id=1'
  const media = { webpageUrl: url }
  // Both `token` and `access_token` are gone from the address while `id=1` stays. Weibo's
  // description is the bare title because 'Look' is put before it only on iOS.
  expect(packageShareInfo(item, templates, 'a', 'b')).toEqual([
    { message: { ...item, title, thumb: image, media }, scene: 0 },
    { client: 2, scene: 3, url, title, image, description: '' },
    { url, title, image, description: title },
    'a',
    'b',
  ])
})

test('without plug-ins, page and templates there are still payloads', () => {
  // Drops the plug-ins of the test before; the bare mock then returns undefined, as where the
  // shell has none.
  vi.mocked(startPlugin).mockReset()
  const { media: _, ...bare } = item
  // The upper-case scheme still counts as a full address, so the picture must come through
  // unchanged.
  const thumb = 'HTTPS://cdn.example.com/a.png'
  const [wechat, qq, weibo] = packageShareInfo({ ...bare, thumb, businessType: 10 }, {}, 0, 0)
  expect(wechat.message).toMatchObject({ title: '【內容】Safety basics', thumb })
  expect(qq).toEqual({ url: '', title: wechat.message.title, image: thumb, description: '' })
  expect('description' in weibo).toBe(false)
})

const live = { ...item, description: '', businessType: 4 }

test('an invitation carries both ways in, and leaves the item as it was', async () => {
  const answers = {
    getShareTemplate: templates,
    getGenseeJoinId: { insiderUrl: 'in', outsideUrl: 'out', attendeeToken: '77' },
  }
  const dispatch = vi.fn((name: keyof typeof answers) => Promise.resolve(answers[name]))
  setVm({ $store: { dispatch }, $router: {} } as never)
  rootVm.global = { currentUser: { id: 'u1', fullName: '林晓' } }
  const callback = vi.fn()
  await packageJoinShareInfo(live, 'g1', 'Morning', 1, 2, callback)
  // Skips QQ and Weibo. The last entry is the fixed 4 given as second extra, not the item's
  // `businessType`, which happens to be 4 too.
  const [wechat, , , invitation, kind] = callback.mock.calls[0]![0]
  expect(wechat.message).toMatchObject({
    title: '【直播】邀请您参加直播"Safety basics"',
    description: '一起来学习吧',
  })
  expect(invitation).toEqual({
    genseeId: 'g1',
    attendeeToken: '77',
    genseeInnerJoinUrl: 'in',
    genseeOutterJoinUrl: 'out',
    innerJoinTemplate: '林晓 邀请您参加直播 Morning，链接：in',
    outterJoinTemplate: '林晓 邀请您参加直播 Morning，链接：out，密钥：77',
    viewPerson: 1,
    viewPersonExternal: 2,
  })
  expect(kind).toBe(4)
  expect(live.title).toBe('Safety basics')
})

test('without join links nobody is invited', async () => {
  // The order matters: the templates are fetched first and succeed, then the join links fail. The
  // error is caught inside, so the awaited call still resolves.
  const dispatch = vi.fn().mockResolvedValueOnce(templates).mockRejectedValueOnce(new Error('no'))
  setVm({ $store: { dispatch }, $router: {} } as never)
  const callback = vi.fn()
  await packageJoinShareInfo(live, 'g1', 'Morning', 1, 2, callback)
  expect(callback).not.toHaveBeenCalled()
})
