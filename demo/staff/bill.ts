import type { Member } from '../company/members'
import { say } from '../english'

const named = (entries: [string, string, number][]) =>
  entries.map(([own, foreign, value]) => ({ name: say(own, foreign), value }))

const months = [9.5, 7, 12.5, 10, 8, 14.5, 6, 11, 16, 13.5, 12, 8.5]

/** The learner's year; whoever is new has none. */
export function billOf({ id, fullName, companyOrganization }: Member, now: number) {
  if (id !== 'member-1') return {}
  const studied = months.reduce((sum, hours) => sum + hours, 0)
  return {
    year: new Date(now).getFullYear(),
    personInfo: {
      memberName: fullName,
      firstLoginDate: '2021-03-15',
      companyName: companyOrganization.name,
    },
    totaLearningTime: { studyTotalTime: studied, beatRate: 87 },
    learningRadar: named([
      ['产品', 'Product', 42],
      ['数据', 'Data', 31],
      ['管理', 'Management', 18],
      ['沟通', 'Speaking', 24],
      ['安全', 'Safety', 13.5],
    ]),
    learningTrajectory: {
      courseTotal: 46,
      courseDoneTotal: 38,
      avgStudyTime: 10.7,
      longestStudyTime: 5.5,
      continueStudyDay: 23,
      monthStudyTime: months,
    },
    interestPreference: [
      '用户研究',
      '数据分析',
      '产品设计',
      '人工智能',
      '项目管理',
      '结构化思维',
      '商务沟通',
      '领导力',
      '读书会',
      '时间管理',
    ],
    learningPeriod: ['6:00', '9:00', '12:00', '15:00', '18:00', '21:00', '24:00'].map(
      (name, place) => ({ name, value: [4, 18, 31, 12, 22, 36, 5.5][place]! }),
    ),
    learningTags: [
      { label: '夜读人', value: '<b>21:00</b> 后学了 36 小时' },
      { label: '行动派', value: '完成率 <b>83%</b>' },
      { label: '长跑者', value: '连续 <b>23</b> 天' },
      { label: '分享家', value: '写下 <b>17</b> 篇心得' },
      { label: '好奇心', value: '涉猎 <b>9</b> 个领域' },
    ],
  }
}
