/*
 * Opens texts from many sources in the screens where members read them, and compares the lines as
 * laid out with lines written down here. `places` gives an address, the taps that unfold the text
 * and the expected lines, and a loop turns each entry into a test that reads twice: at the usual
 * size, then enlarged. The test at the end goes into the exam itself, where recordings have to
 * give way to one another. It shares `rules` with the table, so the same words are expected on the
 * page before the exam and in the box within it.
 */
import type { Page } from '@playwright/test'
import { expect, signIn, test } from './fixtures'
import { faultsOf, linesOf } from './reading'

/**
 * Starts with a line break so that the first rule stands at the margin like the others; whoever
 * compares with it has to trim it first.
 */
const rules = `
1. 请独立完成，不得切屏
2. 到时自动交卷
3. 每人一次机会
场次 | 时间
第一场 | 09:00
第二场 | 14:00`

/** What other programs have written, where members meet it. */
const places: Record<string, [address: string, taps: string[], lines: string]> = {
  'a notice from Word': [
    'message/details/notice-11',
    [],
    `
各车间请在12月20日前完成自查，并按下表整改。
一、自查内容
➢ 配电箱接地电阻不大于4Ω
➢ 通道宽度不小于1.2m
10. 易燃品存放面积不超过20m2
二、整改费用（元）
车间 | 项目 | 预算 | 已支付 | 余额 | 负责人
一车间 | 防护栏 | 112,040 | 98,500 | 13,540 | 陆致远
一车间 | 灭火器 | 36,200 | 36,200 | 0 | 韩磊
合计 | 合计 | 148,240 | 134,700 | 13,540 | —
Please send questions about the inspection to the safety department before the holidays.`,
  ],
  'an article by an editor for messengers': [
    'newDetails/article-11',
    [],
    `
只要你在岗位上有三年以上的实践，并且愿意分享，就可以报名。
训练营为期两天，结业后将获得内训师认证和专属讲师主页。
内训师认证训练营
时间：1 月 18 日 09:00
地点：培训中心 301
名额：限 24 人
上午 理论
下午 试讲
上一期的结业合影
报名方式
1. 找班组长领取报名表
2. 填写后交到学习发展部
咨询电话：8008，工作日 8:30 到 17:30 有人接听，其他时间请在群里留言，我们会在第二天上午回复。
欢迎转发给同事！`,
  ],
  'a description from a desktop page': [
    'study/course/detail/course-11',
    ['简介', '展开'],
    `
为什么要学
客户的投诉有一半来自交接。
学完这门课，您能独立完成一次交接。
课程分为四周，每周两节，每节 45 分钟。请先看视频，再完成练习，最后在小组里讨论您的案例。
考核标准
出勤
不少于 80%
作业
两次，每次 50 分
SELECT name, score FROM results WHERE score >= 60 ORDER BY score DESC, name ASC;
结业后颁发证书`,
  ],
  'a task from an office program': [
    'workDetails/null/task-returned',
    [],
    `
请按模板完成现场改善报告，注意以下三点：
A. 写清改善前后的数据：
1. 改善前
2. 改善后
B. 附两张照片
（说明文字）
C. 由班组长签字
指标 | 一月 | 二月 | 三月 | 四月 | 合计
产量 | 12,040 | 11,986 | 13,310 | 12,874 | 50,210
不良率 | 1.25% | 0.98% | 1.10% | 1.02% | 1.09%
已完成的打✓，未完成的打✗。`,
  ],
  'notes on an exam': ['activity/basic/exam/exam-pasted', [], rules],
  'questions with their answers': [
    'activity/exam/score-detail/exam-pasted',
    [],
    `
运行下面的程序，会输出什么？
x = 3
for y in [1, 5]:
    if x<y:
        print(x)
请选择：
3
1
15
没有输出
当 x<y 时才输出，
即只有 3<5 时。
两个电阻并联，若 R1<R2 且 R2>0，则电流大的是？
R1<R2 时的 R1
R2
一样大
List<String> names 中可以放入什么？
<int>
String
Map<String, Object>
听录音，客户最不满意的是什么？
价格
包装
等待时间
根据下表，哪条产线的不良率最高？
月份 | 产线 | 产量 | 不良率
3 月 | A 线 | 12,040 | 1.2%
3 月 | B 线 | 11,986 | 2.8%
4 月 | A 线 | 13,310 | 1.1%
A 线
B 线
见下表：
• A 线 1.2%
• B 线 2.8%
下面哪几条说法正确？
1. 水的沸点随气压升高
2. 冰的密度大于水
3. 1 m3 水重 103 kg
第 1 条和第 2 条
第 1 条和第 3 条
全部
看图：哪个工位是瓶颈？（标有 的除外）
下料
焊接
装配
请按先后排列。
停机
按下急停
上报
BAC
水的化学式是 H____O。
2
写出欧姆定律。
I = U / R
电流与电压成正比`,
  ],
}

/** As members have them who see badly; phones and messengers offer it. */
const enlarge = (page: Page) =>
  page.addInitScript(() =>
    addEventListener('DOMContentLoaded', () =>
      document.documentElement.style.setProperty('-webkit-text-size-adjust', '150%'),
    ),
  )

for (const [name, [address, taps, lines]] of Object.entries(places)) {
  test(`each word and figure is seen in its place: ${name}`, async ({ page, demo }) => {
    // Rows that are out of sight have no words yet.
    await page.setViewportSize({ width: 375, height: 8000 })
    await signIn(page, demo)
    const texts = page.locator('.shown-text')

    // Runs once per page load, because a reload folds up again what the taps had opened. The lines
    // are polled, as the text may come late, but the faults are looked for once, so they have to
    // come second.
    async function read(smallest: number) {
      for (const tap of taps)
        await page
          .getByRole('tab', { name: tap })
          .or(page.getByRole('button', { name: tap }))
          .tap()
      // Asks for containment, not equality: the screen may show other texts before and after these
      // lines, but nothing in between.
      await expect.poll(async () => (await linesOf(texts)).join('\n')).toContain(lines.trim())
      expect(await faultsOf(texts, smallest)).toEqual([])
    }

    await page.goto(`#/${address}`)
    await read(12)
    // An init script acts on documents loaded after it, so the page in sight stays as it is until
    // the reload. From then on 150% turns the smallest size of 12 into 18.
    await enlarge(page)
    await page.reload()
    // An old browser tells the size that was written.
    await read(process.env.OLD_CHROMIUM ? 12 : 18)
  })
}

test('in an exam a question can be heard, one recording at a time, and its rules read', async ({
  page,
  demo,
}) => {
  // Has to be set before the exam page is opened, which reads the plan from this state.
  demo.state.exam.plans.find(({ id }) => id === 'exam-pasted')!.paperShowRule = 1
  await signIn(page, demo)
  await page.goto('#/activity/basic/exam/exam-pasted')
  await page.getByRole('button', { name: '重新考试' }).tap()
  await page.getByRole('dialog').getByRole('button', { name: '重新考试' }).tap()
  await page.getByText('我知道了').tap()
  await page.getByRole('button', { name: '答题卡' }).tap()
  // Takes "4" alone or "4" with a blank and more words behind it, but not "14" or "40".
  await page.getByRole('button', { name: /^4( |$)/ }).tap()
  const recordings = page.locator('.question-frame audio')
  // One value for each player in page order, true while it plays.
  const sounding = () =>
    recordings.evaluateAll((all: HTMLAudioElement[]) => all.map(({ paused }) => !paused))
  // `play()` returns a promise that the evaluation waits for, so the first is sounding before the
  // second starts. It must then have been paused by the page: [false, true], not [true, true].
  for (const place of [0, 1])
    await recordings.nth(place).evaluate((player: HTMLAudioElement) => player.play())
  await expect.poll(sounding).toEqual([false, true])
  await page.getByRole('button', { name: '下一题' }).tap()
  // Two values are still expected, so the players have to be there and silent; an empty list would
  // fail.
  await expect.poll(sounding).toEqual([false, false])

  await page.getByRole('button', { name: '答题卡' }).tap()
  await page.getByRole('button', { name: '考试须知' }).tap()
  const box = page.locator('.van-dialog .shown-text')
  // Equality this time: the box may hold the rules and nothing else.
  await expect.poll(async () => (await linesOf(box)).join('\n')).toBe(rules.trim())
})
