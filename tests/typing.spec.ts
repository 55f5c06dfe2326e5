import { expect, signIn, test } from './fixtures'
import { button, compose } from './touch'

test('a tap on "send" takes the word along that the keyboard still holds', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/gallery/Comments')
  const field = page.getByPlaceholder('说点什么')
  await field.fill('well ')
  await compose(field, 'done')
  await button(page, '发送').tap()
  await expect(page.getByText('well done', { exact: true })).toBeVisible()
  await expect(field).toHaveValue('')
})

test('an Enter that chooses a word sends nothing', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/customTag')
  const field = page.getByPlaceholder('输入标签')
  await compose(field, 'anquan')
  await page.keyboard.insertText('安全')
  await page.keyboard.up('Enter')
  await page.keyboard.type('生产')
  await page.keyboard.press('Enter')
  const added = () => demo.state.requests.filter(({ path }) => path.endsWith('quick-add'))
  await expect.poll(() => added().map(({ body }) => body.name)).toEqual(['安全生产'])
})

test('wide digits of an input method count as digits, where they are typed', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/profile/center/1/phoneInput')
  const field = page.getByPlaceholder('请输入手机号')
  await field.fill('900001111')
  await field.press('Home')
  await page.keyboard.insertText('１')
  await page.keyboard.type('3')
  await expect(field).toHaveValue('13900001111')
  await button(page, '下一步').tap()
  await expect.poll(() => demo.state.account.outbox.length).toBe(1)
})
