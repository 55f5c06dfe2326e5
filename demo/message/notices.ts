/*
 * Builds a member's list of notices from drafts written by hand, filled up to a fixed length with
 * one notice for each further course. The place in the list decides everything about a notice: its
 * draft, its id, its age and whether it is read. createNotices and the loop at the end choose the
 * draft for a place in the same way, so the pairs handed to say cover the subjects and short texts
 * of the list. That loop runs on import, so the catalogue must be filled by then.
 */
import { courses } from '../company/catalogue'
import { fromWord } from '../company/pasted'
import { english, say } from '../english'

export interface Notice {
  id: string
  subject: string
  /** What the list shows of it. */
  textContent: string
  content: string
  createTime: number
  readStatus: 0 | 1
}

/**
 * The foreign parts never enter a Notice; they only go to say. Leave content out when the body is
 * no more than the text.
 */
type Draft = [subject: string, foreign: string, text: string, foreignText: string, content?: string]

/**
 * Cells go in as markup, without escaping, and the heading row is made of ordinary cells like the
 * others.
 */
const table = (rows: string[][]) =>
  `<table border="1" width="780"><tbody>${rows
    .map((row) => `<tr>${row.map((cell) => `<td>${cell}</td>`).join('')}</tr>`)
    .join('')}</tbody></table>`

const schedule = table([
  ['日期', '时间', '内容', '讲师', '地点', '需要准备'],
  ['1 月 12 日', '09:00–12:00', '结构化思维与表达', '吴雨桐', '培训中心 301', '一个正在处理的问题'],
  ['1 月 13 日', '14:00–17:00', '团队复盘引导术', '冯子涵', '培训中心 302', '最近一次项目的记录'],
])

const hostile =
  '<p>请从正规渠道登录平台。</p><img src="/files/team-1.jpg" onload="document.title=\'hacked\'"><script>document.title="hacked"</script><a href="javascript:alert(1)">领取奖励</a><p style="position:fixed;inset:0;background:red">您的账号已被锁定</p>'

const drafts: Draft[] = [
  [
    '内训师认证培训班课程安排',
    'Trainer class: the schedule',
    '两天的课程、讲师和地点已确定，请提前准备。',
    'Two days, two lecturers, two rooms. Please come prepared.',
    `<p>两天的课程、讲师和地点已确定，请提前准备。</p>${schedule}<p><a href="/#/study/course/detail/course-13">预习课程：结构化思维与表达</a></p>`,
  ],
  [
    '考试提醒：2026 年信息安全知识考试',
    'Exam: Information security 2026',
    '考试将于本周内截止，请尽快完成。',
    'The exam closes this week. Please take it soon.',
    '<p>考试将于本周内截止，请尽快完成。</p><p><a href="/#/exam/exam-detail/exam-1">进入考试</a></p>',
  ],
  [
    '关于防范仿冒登录页面的通知',
    'Beware of false sign-in pages',
    '请从正规渠道登录平台。',
    'Only sign in where you always do.',
    hostile,
  ],
  [
    '您的作业已评审',
    'Your homework has been reviewed',
    '《团队例会改进方案》已通过评审，得分 8.5。',
    '“Better team meetings” has passed with 8.5 points.',
  ],
  [
    '青澜领航班第七期开始报名',
    'Leaders class 7 is open',
    '面向任职一年以内的经理，名额 36 人，报满为止。',
    'For managers in their first year; 36 places.',
  ],
  [
    '平台维护通知',
    'Maintenance',
    '本周六 22:00 至次日 02:00 系统升级，期间无法学习和考试，请提前安排。升级完成后，请退出应用并重新打开，以便使用新的学习记录页面。',
    'The platform is updated on Saturday from 22:00 to 02:00. Neither courses nor exams will be open.',
  ],
  [
    '积分到账',
    'Points received',
    '连续学习 7 天，获得 20 积分。',
    'Seven days of learning in a row: 20 points for you.',
  ],
  [
    '年度学习报告已生成',
    'Your learning year is ready',
    '看看这一年你走了多远。',
    'See how far you have come.',
  ],
  [
    '请补充个人信息',
    'Please complete your profile',
    '证书上的姓名以个人信息为准，请核对。',
    'Certificates carry the name in your profile. Please check it.',
  ],
  [
    '直播预告：年终述职怎么讲',
    'Live: your year in ten minutes',
    '本周四 19:30 准时开播，可提前订阅。',
    'Thursday at 19:30. Subscribe now.',
  ],
  [
    '关于开展年末安全检查的通知',
    'Safety inspection at the end of the year',
    '各车间请在 12 月 20 日前完成自查。',
    'Please inspect your workshop until 20 December.',
    fromWord,
  ],
]

/**
 * With 11 drafts, places 11 to 33 fall to newCourse, which reads courses 0 to 22. The catalogue
 * therefore needs at least 23 courses, and a higher COUNT needs more.
 */
const COUNT = 34
const UNREAD = 9
const HOUR = 3_600_000

/** Behind the written ones stand those that the platform sends for each new course. */
export function createNotices(now: number): Notice[] {
  return Array.from({ length: COUNT }, (_, place) => {
    // The default for content can use text because text is bound earlier in the same pattern. It
    // applies only where a draft has no fifth part.
    const [subject, , text, , content = `<p>${text}</p>`] = drafts[place] ?? newCourse(place)
    // The list runs from new to old in steps of 11 hours: place 0 is 1 hour old, place 33 is 364
    // hours old. Places 0 to 8 are unread.
    return {
      id: `notice-${place + 1}`,
      subject,
      textContent: `<p>${text}</p>`,
      content,
      createTime: now - (place * 11 + 1) * HOUR,
      readStatus: place < UNREAD ? 0 : 1,
    }
  })
}

function newCourse(place: number): Draft {
  // Places count from the top of the whole list, so the drafts are taken off first: place 11 gives
  // course 0.
  const { name } = courses[place - drafts.length]!
  return [
    `新课上线：${name}`,
    `New: ${english[name] ?? name}`,
    '已加入您所在部门的推荐课程，欢迎学习。',
    'Recommended by your department.',
  ]
}

for (let place = 0; place < COUNT; place++) {
  const [subject, foreign, text, foreignText] = drafts[place] ?? newCourse(place)
  say(subject, foreign)
  say(text, foreignText)
}
