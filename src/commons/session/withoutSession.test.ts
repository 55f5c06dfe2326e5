import { expect, test } from 'vitest'
import { withoutSession } from './withoutSession'

const token = '8d1f0c2b9a7e6d5c4b3a2f10__0a1b2c+d4e5f/0718293a4b5=='
const encoded = encodeURIComponent(token)
const old = 'ab12cd34ef56ab12cd34ef56'

test.each([
  [`好<img alt="a>b" src="/d?id=1&amp;access_token=${old}">课`, '好课'],
  [`<img src='/d?id=1&access_token=${token}'/><img src="/d.jpg">`, '<img src="/d.jpg">'],
  [`<IMG SRC=/d?access_token=${old}>好`, '好'],
  [
    `<a href="/d?access_token=${old}&amp;id=1">好</a>`,
    '<a href="/d?access_token=&amp;id=1">好</a>',
  ],
  [
    `见 https://x.cn/d?id=1&access_token=${token}，谢谢`,
    '见 https://x.cn/d?id=1&access_token=，谢谢',
  ],
  [`{"t":"<img src=\\"/d?access_token=${old}\\">好"}`, '{"t":"好"}'],
  [`https://x.cn/?token=${token}#/home`, 'https://x.cn/?token=#/home'],
  [`https://x.cn/?token=${encoded}#/home`, 'https://x.cn/?token=#/home'],
  [
    `/courseUrl?url=https%3A%2F%2Fx.cn%2F%3Ftoken%3D${encodeURIComponent(encoded)}&id=1`,
    '/courseUrl?url=https%3A%2F%2Fx.cn%2F%3Ftoken%3D&id=1',
  ],
  [
    `https%3A%2F%2Fx.cn%2F%3Faccess_token%3D${old}%26id`,
    'https%3A%2F%2Fx.cn%2F%3Faccess_token%3D%26id',
  ],
  ['参数 access_token=ACCESS_TOKEN 怎么填？', '参数 access_token=ACCESS_TOKEN 怎么填？'],
])('%s', (text, clean) => {
  localStorage.setItem('save_cookie', `authorization=Bearer__${token}`)
  expect(withoutSession(text)).toBe(clean)
})

test('a long text keeps nobody waiting', () => {
  const start = performance.now()
  for (const piece of ['<img ', '<img "', '<img a="', 'access_token=', 'access_token=x'])
    withoutSession(`access_token=${old}${piece.repeat(200_000 / piece.length)}`)
  expect(performance.now() - start).toBeLessThan(2000)
})
