/*
 * Links posts, jobs, groups and lecturers to courses and subjects through ids such as course-2.
 * Posts name the posts that can follow them, and these names are resolved into short entries once
 * all drafts exist. Lecturers aren't stored per course but computed from the course number, so the
 * lookup by course and the one by lecturer agree without a shared table.
 */
import { courses } from '../company/catalogue'
import { say } from '../english'
import { createMembers } from '../company/members'

/** Posts, jobs, groups and lecturers, and the courses and subjects that belong to them. */
const configs = (...ids: string[]) => ids.map((businessId) => ({ businessId }))
/**
 * many('course', 2, 3) gives the businessIds course-2 and course-3.
 */
const many = (kind: string, ...numbers: number[]) =>
  configs(...numbers.map((number) => `${kind}-${number}`))

const post = (
  id: string,
  name: string,
  studyConfigs: { businessId: string }[],
  ...next: string[]
) => ({ id, name, studyConfigs, next })

const drafts = [
  post(
    'post-1',
    say('产品经理', 'Product Manager'),
    // The last one was withdrawn.
    [
      ...many('course', 2, 3, 8, 14, 16, 17, 22, 6, 9),
      ...many('subject', 5, 2, 1),
      ...many('course', 99),
    ],
    'post-2',
    'post-3',
  ),
  post('post-2', say('高级产品经理', 'Senior Product Manager'), many('course', 2, 6, 17), 'post-4'),
  post(
    'post-3',
    say('数据产品与增长负责人', 'Head of Data Products and Growth'),
    many('course', 4, 14),
  ),
  post('post-4', say('产品总监', 'Director of Product'), many('subject', 1, 2), 'post-5'),
  post('post-5', say('产品副总裁', 'Vice President of Product'), []),
]

/**
 * Resolved in a second pass because a post names later ones. Followers appear in the order of the
 * drafts, and a post without any gets an empty list.
 */
export const posts = drafts.map(({ next, ...one }) => ({
  ...one,
  devPositions: drafts.filter(({ id }) => next.includes(id)).map(({ id, name }) => ({ id, name })),
}))

export const jobs = [
  {
    id: 'job-1',
    name: say('产品研发岗（互联网产品方向）', 'Product development, online services'),
    studyConfigs: many('course', 2, 8, 12, 17),
  },
]

const groupNames: [string, string, number[]][] = [
  ['新任经理', 'New Managers', [6, 24, 20]],
  ['2026 届内训师', 'Trainers of 2026', [22, 13]],
  ['青澜产品委员会', 'Product Council', [17, 14, 2]],
  ['数据先锋', 'Data Pioneers', [4, 8]],
  ['安全员', 'Safety Officers', [5, 12]],
  ['读书会', 'Book Club', []],
  ['羽毛球协会', 'Badminton Club', []],
  ['项目管理认证备考小组（周末班）', 'Project management certificate, weekend group', [2]],
  ['绿色办公志愿者', 'Green Office Volunteers', [20]],
]

export const groups = groupNames.map(([name, foreign, numbers], place) => ({
  id: String(place + 1),
  name: say(name, foreign),
  studyConfigs: many('course', ...numbers),
}))

/**
 * Positions in this slice decide both who teaches a course and which level a lecturer has, so a
 * change in the members' order shifts both.
 */
const trainers = createMembers().slice(3, 15)
export const ownLecturers = trainers.map(({ id }) => id)

const OWN_MEMBER = 1

/** Course 2 has five lecturers; one is known from outside under the id of a colleague. */
export function lecturersOf(courseId: string) {
  const number = Number(courseId.split('-')[1])
  // Apart from course 2, a course has none, one or two lecturers. Course 8 has 8 % 3 = 2, taken
  // from places 8 and 9 of the trainers, wrapping round at the end of the list. So place 2, the
  // outside lecturer, occurs in course 2 alone.
  const count = number === 2 ? 5 : number % 3
  return Array.from({ length: count }, (_, place) => {
    const { id, fullName } = trainers[(number + place) % trainers.length]!
    return { lecturerId: id, lecturerName: fullName, lecturerType: place === 2 ? 0 : OWN_MEMBER }
  })
}

export const taughtBy = (lecturerId: string): string[] =>
  courses
    .filter(({ id }) => lecturersOf(id).some((one) => one.lecturerId === lecturerId))
    .map(({ id }) => id)

const levels = [say('金牌讲师', 'Gold'), say('高级讲师', 'Senior'), '']

export function levelOf(id: string, type: number) {
  if (type !== OWN_MEMBER) return { id, lectureLevel: { name: say('特邀讲师', 'Guest') } }
  // Levels repeat in threes: the first trainer is gold, the second senior, the third has none. An
  // id that isn't a trainer's gives index -1, hence undefined, and also ends as null.
  const name = levels[ownLecturers.indexOf(id) % levels.length]
  return { id, lectureLevel: name ? { name } : null }
}
