/*
 * Answers for the personal centre: the member, their grade, study units and study time, their
 * tasks, and announcements with read marks. The figures are worked out for the asking member on
 * each request. The state kept here is the announcements and a set of who has read which; posting
 * a read status adds to that set, and the next list shows it as isRead with a detail.
 */
import type { Member } from './company/members'
import { boards } from './dashboard/boards'
import { balanceOf } from './engagement'
import { type MemberAsk, type Route, member } from './kernel/kernel'
import { unitsOf } from './mall/units'
import { logsOf, studyTime } from './records/learning'
import { tasks } from './records/tasks'
import { currentUser } from './system'

export interface Announcement {
  id: string
  title: string
  content: string
  publishTime: number
  organization: { name: string }
  /** 1: on the notices page; 2: also over the home page. */
  from: 1 | 2
}

const DAY = 86_400_000
/**
 * Times count back from the creation of the state: 0.2 days is 4.8 hours ago, so the first
 * announcement is recent whenever the demo starts.
 */
const issued = (id: number, days: number, name: string, title: string, content: string) => ({
  id: `announcement-${id}`,
  title,
  content,
  publishTime: Date.now() - days * DAY,
  organization: { name },
  from: 1 as const,
})

/** The personal centre: home, information and settings. */
export const createState = () => ({
  announcements: [
    issued(
      1,
      0.2,
      '青澜集团',
      '年度学习盘点：你的学习账单已生成',
      '<p>2026 年的学习账单已经生成。在个人中心打开“学习账单”，看看这一年学了什么。</p>',
    ),
    issued(
      2,
      3,
      '人力资源部',
      '12 月 31 日前请完成合规必修课',
      '<p>尚未完成《信息安全与保密》的同事，请于 12 月 31 日 18:00 前学完并通过考试。</p><p>如有疑问，请联系人力资源部培训组。</p>',
    ),
    issued(
      3,
      12,
      '青澜集团',
      '平台将于周六凌晨升级',
      '<p>周六 0:00 至 4:00 平台升级，期间无法提交考试和作业。</p>',
    ),
    issued(
      4,
      41,
      '华东分公司',
      '秋季学习之星评选结果公布，恭喜市场部、客户服务中心与智能制造基地的十二位同事',
      '<p>感谢每一位坚持学习的同事。</p>',
    ),
  ] as Announcement[],
  /** Member and announcement. */
  readAnnouncements: new Set<string>(['member-1 announcement-4']),
})

/**
 * Highest threshold first, as gradeOf takes the first row that the balance reaches: 1999 misses
 * 2000 and stops at 500. The row for 0 must stay last, or it would also catch the higher balances.
 */
export const GRADES: [from: number, name: string][] = [
  [2000, '学习达人'],
  [500, '学习能手'],
  [0, '学习新秀'],
]

function gradeOf(ask: MemberAsk) {
  const totalScore = balanceOf(ask)
  const gradeName = GRADES.find(([from]) => totalScore >= from)![1]
  return { totalScore, integralGrade: { gradeName, cover: '' } }
}

/**
 * Query values are text, so from is turned into a number before the strict comparison. Without it
 * the number is NaN, which matches no announcement.
 */
function announcements({ member: who, query, state: { profile, system } }: MemberAsk) {
  const from = Number(query.from)
  const own = profile.announcements
    .filter((one) => one.from === from)
    .map(({ from: _, ...one }) => {
      // The same key that the POST route writes: member id, a space, announcement id. Change both
      // together, or read marks are no longer found.
      const isRead = profile.readAnnouncements.has(`${who.id} ${one.id}`)
      return {
        ...one,
        isRead: isRead ? 1 : 0,
        announcementDetail: isRead ? { readStatus: true } : null,
      }
    })
  // The system's announcements join only the list for 2, ahead of these and without a read mark
  // added here.
  return from === 2 ? [...system.announcements, ...own] : own
}

const api = '/api/v1'
const isLearner = (who: Member) => who.id === 'member-1'

export const routes: Route[] = [
  member('GET', `${api}/human/member/center`, ({ member: who }) => ({
    ...currentUser(who),
    memberDetail: { headPortraitPath: who.headPortraitPath, summary: who.summary ?? null },
    openLiveGrant: isLearner(who),
  })),
  member('GET', `${api}/system/integral-result/grade`, gradeOf),
  member('GET', `${api}/system/credit/detail-hour-member`, (ask) => {
    // Score first, hours second; the leaderboards pick from the same pair by index.
    const [totalScore, totalHour] = unitsOf(ask)
    return { courseHourResult: { totalHour }, totalScore }
  }),
  // What was studied before today, and today.
  member('GET', `${api}/course-study/course-study-progress/history-and-now-duration`, (ask) => {
    // Local midnight. The former span ends one millisecond before it, so no study counts both as
    // former and as today's.
    const today = new Date(ask.now).setHours(0, 0, 0, 0)
    const former = studyTime(logsOf(ask, 0, today - 1))
    // No former study gives null rather than 0, while today's figure may be 0.
    return { studyTime: [former || null, null, studyTime(logsOf(ask, today))] }
  }),
  member('GET', `${api}/human/task`, tasks),
  // Whoever has none of these roles gets an empty answer.
  member('GET', `${api}/ask-bar/expert/mine-simple`, ({ member: who }) =>
    who.name === 'emma' ? { id: 'expert-emma', activeStatus: 1 } : undefined,
  ),
  member('GET', `${api}/system/grant/find-dashboard-grant`, ({ member: who }) =>
    boards.some(({ owner }) => owner === who.name) ? { grant: true } : undefined,
  ),
  member('GET', `${api}/system/operation/announcement/person-list-all`, announcements),
  member(
    'POST',
    `${api}/system/operation/announcement/insertReadStatus`,
    ({ body, member: who, state }) => {
      // In a set, reading twice leaves a single mark.
      state.profile.readAnnouncements.add(`${who.id} ${body.announcementId}`)
      return {}
    },
  ),
]
