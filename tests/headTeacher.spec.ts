import { expect, signIn, test } from './fixtures'

test('a head teacher decides about enrolments, several at once and one with a reason', async ({
  page,
  demo,
}) => {
  await signIn(page, demo, 'emma')
  await page.goto('#/profile/train')
  const card = page.locator('.class').filter({ hasText: '班组长能力提升班' })
  await card.getByRole('button', { name: '报名管理' }).tap()
  await page.getByRole('button', { name: '编辑' }).tap()
  for (const name of ['黄思远', '徐静怡']) await page.getByRole('checkbox', { name }).tap()
  await page.getByRole('button', { name: '通过' }).tap()
  await expect(page.getByText('审核成功')).toBeVisible()
  const stateOf = (id: string) =>
    demo.state.train.students.find((one) => one.classId === 'class-3' && one.memberId === id)
  await expect
    .poll(() =>
      demo.state.train.students.filter((one) => one.classId === 'class-3' && one.status === 2),
    )
    .toHaveLength(2)

  await page.getByRole('button', { name: /^郑凯/ }).tap()
  await page.getByRole('button', { name: '拒绝' }).tap()
  await page.getByRole('button', { name: '确认' }).tap()
  await expect(page.getByText('请输入拒绝理由')).toBeVisible()
  await page.getByLabel('请输入您的拒绝理由').fill('请先参加下一期')
  await page.getByRole('button', { name: '确认' }).tap()
  await expect(page).toHaveURL(/enlists/)
  const refused = demo.state.train.students.find(
    ({ auditReason }) => auditReason === '请先参加下一期',
  )!
  expect(stateOf(refused.memberId)!.status).toBe(3)
})

test('groups and sign-ins; a request for leave is approved once', async ({ page, demo }) => {
  await signIn(page, demo, 'emma')
  await page.goto('#/profile/train/trainees/class-2/5/group')
  await page.getByRole('button', { name: '添加分组' }).tap()
  await page.getByLabel(/请为新分组输入名称/).fill('复盘组')
  await page.getByRole('button', { name: '确认' }).tap()
  await page.getByRole('button', { name: /^复盘组/ }).tap()
  await page.getByRole('button', { name: '添加学员' }).tap()
  await page.getByRole('checkbox').first().tap()
  await page.getByRole('button', { name: /已选：1/ }).tap()
  await expect(page.locator('.person')).toHaveCount(1)

  await page.goto('#/profile/train/sign/class-2')
  await page.getByRole('button', { name: '添加', exact: true }).tap()
  await page.getByLabel('签到名称').fill('结业答辩签到')
  await page.getByRole('button', { name: '确认' }).tap()
  await expect(page.getByText('添加成功')).toBeVisible()
  expect(demo.state.train.signs.at(-1)!.name).toBe('结业答辩签到')

  await page.goto('#/profile/train/leave/sign-3?status=5&name=上午签到')
  await page.getByRole('button', { name: /^刘浩然/ }).tap()
  await page.getByRole('button', { name: '提交' }).tap()
  await expect(page).toHaveURL(/train\/leave\/sign-3/)
  const approved = page.getByText('审核记录').locator('~ .person').filter({ hasText: '刘浩然' })
  await expect(approved).toContainText('已通过')
})
