/*
 * Makes the learner's certificates from a short list, with dates that count back from the given
 * time. The texts are prepared once, at load; the dates are worked out on each call.
 */
import { say } from '../english'

const DAY = 86_400_000

type Seed = [name: string, foreign: string, source: number, days: number, end?: number]

/** Of courses 1, subjects 2, classes 3, exams 4 and other qualifications 8. */
const CERTIFICATES: Seed[] = [
  ['供应链管理基础结业证书', 'Supply Chain Basics', 1, 9],
  ['信息安全意识必修结业证书', 'Information Security for All', 1, 60, 1095],
  ['财务人员继续教育学习证书', 'Finance Refresher', 2, 33],
  ['写作与表达训练营毕业证书', 'Write Well, Speak Well', 2, 380, 730],
  ['精益改善绿带班结业证书', 'Lean Green Belt', 3, 40],
  ['年度安全员复训合格证', 'Yearly Safety Refresher', 3, 115, 365],
  ['2025 年度制度考试合格证书', 'Company Rules 2025', 4, 400],
  ['电工特种作业操作资格证书', 'Licence for Electrical Work', 8, 12, 1095],
  ['内训师认证证书', 'Certified Trainer', 8, 300],
  ['数据分析师（初级）认证', 'Data Analyst, Level 1', 8, 350, 1095],
  ['信息安全员认证', 'Information Security Officer', 8, 380, 1095],
]

const certificates = CERTIFICATES.map(([name, foreign, ...rest]) => {
  // What the certificate is about, for its sheet: the ending is cut off, so 供应链管理基础结业证书 becomes
  // 供应链管理基础.
  const about = say(name.replace(/(?:结业|毕业|合格|学习)?证书?$/, ''), foreign)
  return [say(name, foreign), about, ...rest] as const
})

/**
 * Ids and numbers come from the place in the list: the third ends in 1000 + 2 × 37 = 1074. Insert
 * new rows at the end, as the certificate routes single some out by id.
 */
export const certificatesOf = (now: number) =>
  certificates.map(([name, about, certtype, days, valid], place) => {
    const issued = new Date(now - days * DAY).setHours(10, 0, 0, 0)
    return {
      id: `certificate-${place + 1}`,
      name,
      about,
      certtype,
      issued,
      effectiveTime: valid ? issued + valid * DAY : null,
      number: `QL${new Date(issued).getFullYear()}${String(1000 + place * 37)}`,
    }
  })
