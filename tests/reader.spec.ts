import { expect, signIn, test } from './fixtures'
import { screenReader } from './screenReader'

/** What members do who see nothing. */

test(
  'from the first start to a page of a document, by names alone',
  { tag: '@outsideWeChat' },
  async ({ page }) => {
    const reader = await screenReader(page)
    await page.goto('')
    await reader.touch('button', '跳过')
    await reader.touch('link', '我的')
    await reader.touch('button', /^登录/)
    await reader.isAt('heading', '青澜集团')
    await reader.write('账号/邮箱', 'learner')
    await reader.write('密码', 'Learner-2026')
    await reader.touch('button', '登录')
    await reader.hears('登录成功')
    await reader.isAt('heading', '首页')

    await reader.touch('link', '课程')
    await reader.find('heading', '课程')
    await reader.touch('button', /^新员工入职第一课/)
    await reader.isAt('heading', '课程详情')
    await reader.touch('button', /^继续学习/)
    await reader.find('StaticText', /欢迎加入青澜集团/)
  },
)

test('behind an open box nothing can be read, and its button has the focus back', async ({
  page,
  demo,
}) => {
  const reader = await screenReader(page)
  await signIn(page, demo)
  await page.goto('#/profile/setting')
  await reader.touch('button', '退出当前账号')
  await reader.isAt('dialog', /退出/)
  expect(await reader.read()).not.toContain('button 意见反馈')
  await reader.touch('button', '取消')
  await reader.isAt('button', '退出当前账号')
  await reader.find('button', '意见反馈')
})
