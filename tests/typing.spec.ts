/*
 * Feeds fields their text as keyboards, input methods and the clipboard deliver it: composed,
 * inserted in one piece, or pasted with signs that can't be seen. The tests read back the field,
 * the screen or what the demo back end has recorded, so they cover both what is shown and what is
 * sent.
 */
import { allowAll, canSpeak, expect, signIn, test, visit } from './fixtures'
import { button, compose, paste } from './touch'

test('a name gets in as the keyboard held it, and the caret stays where it was', async ({
  page,
}) => {
  await visit(page)
  await page.goto('#/login')
  await canSpeak(page)
  const account = page.getByPlaceholder('账号/邮箱')
  await account.fill('er')
  await account.press('Home')
  await compose(account, 'lear')
  // The blanks between the letters must go while the caret stays behind "lear": the "n" then gives
  // "learn" + "er". A caret thrown to the end would give "learern".
  await page.keyboard.insertText('l\u2006e\u2006a\u2006r')
  await page.keyboard.type('n')
  await page.getByPlaceholder('密码').fill('Learner-2026')
  await expect(account).toHaveValue('learner')
  await button(page, '登录').tap()
  await expect(page).toHaveURL(/#\/home$/)
})

test('a search looks for no sign that nobody sees', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/fullSearch/all?id=1')
  await canSpeak(page)
  const box = page.getByRole('searchbox')
  const found = page.locator('.found-group')
  await compose(box, 'pdf')
  await button(page, '搜索').tap()
  await expect(found.first()).toBeVisible()
  await box.fill('')
  await paste(box, '\u202A安全生产\u200B警示教育\u202C')
  await button(page, '搜索').tap()
  await expect(found.getByRole('button', { name: '课程' })).toBeVisible()
  // Read once, without polling, so it has to follow the wait for the second result.
  const asked = demo.state.requests.filter(({ path }) => path.endsWith('find-search-content'))
  expect(asked.map(({ query }) => query.name)).toEqual(['pdf', '安全生产警示教育'])
})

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
  // The word must not come back into the emptied field when the composition ends.
  await expect(field).toHaveValue('')
})

test('an Enter that chooses a word sends nothing', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/customTag')
  const field = page.getByPlaceholder('输入标签')
  await compose(field, 'anquan')
  await page.keyboard.insertText('安全')
  // Only the release of Enter reaches the page here. A field that sent on key-up would add "安全" by
  // itself, and the list below would not match.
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
  // Lands behind the converted "1" only if the caret was kept: "1" + "3" + "900001111".
  await page.keyboard.type('3')
  await expect(field).toHaveValue('13900001111')
  await button(page, '下一步').tap()
  await expect.poll(() => demo.state.account.outbox.length).toBe(1)
})

test('a number that the keyboard puts in at once goes in whole, but a name with its blanks', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/profile/setAddress/new')
  const phone = page.getByPlaceholder('填写收件人联系电话')
  // Prefix and separators have to go before any cut to eleven characters, which would leave "+86
  // 138 260" of the first number.
  for (const number of ['+86 138 2600 0137', '0086 138 2600 0137', '138-2600-0137']) {
    await phone.fill('')
    await page.keyboard.insertText(number)
    await expect(phone).toHaveValue('13826000137')
  }
  const name = page.getByPlaceholder('填写收件人姓名')
  await name.focus()
  await page.keyboard.insertText('Emma ')
  // Trimming the name at each input would lose the blank before this letter and give "EmmaC".
  await page.keyboard.type('C')
  await expect(name).toHaveValue('Emma C')
})

test('a field tells what it holds where a copied text is cut, and only there', async ({
  page,
  demo,
}) => {
  allowAll(demo)
  await signIn(page, demo)
  await page.goto('#/activity/gensee/create/0')
  await canSpeak(page)
  const told = page.locator('.van-toast')
  await page.getByLabel('名称').fill('安'.repeat(90))
  // 90 + 11 = 101 characters, one over the limit of 100.
  await page.keyboard.insertText('全'.repeat(11))
  await expect(told).toHaveText('最大长度为: 100')
  const agenda = page.getByLabel('简介')
  await agenda.fill('安'.repeat(500))
  await agenda.selectText()
  // Replaces the selected text. With each line break counted as one, 400 + 1 + 99 fills the 500
  // exactly, and the last break is dropped without a message, so the toast from the name field
  // still stands.
  await paste(agenda, `${'安全'.repeat(200)}\r\n${'生'.repeat(99)}\r\n`)
  await expect(agenda).toHaveValue(/全\n生{99}$/)
  await expect(told).toHaveText('最大长度为: 100')
  // The field is full now, so these two characters are a real cut and bring up its own limit.
  await paste(agenda, '生产')
  await expect(told).toHaveText('最大长度为: 500')
})
