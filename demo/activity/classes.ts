/*
 * Builds a list of training classes around the time it is given and reshapes such a list for
 * lessons. createClasses puts three classes of the catalogue before those of the table `others`,
 * and one helper turns the day offsets of both into timestamps, so a running class still runs
 * whenever the list is made. ofLesson works on that result: it renames the cover path and shifts
 * the times.
 */
import * as catalogue from '../company/catalogue'
import { type Scene, cover } from '../company/pictures'

const DAY = 24 * 3_600_000

interface TrainingClass {
  id: string
  className: string
  coverPath: string | null
  /** 1 draft, 2 being planned, 3 enrolment, 4 to begin, 5 running, 6 to be closed, 7 closed, 8 revoked. */
  status: number
  organization: { name: string } | null
  startTime: number
  endTime: number
  topics: { topicId: string }[]
  visits: number
}

/**
 * `from` and `to` count days from today and are negative for the past. Without an owner the class
 * gets null as its organization.
 */
type Draft = [name: string, scene: Scene, status: number, from: number, to: number, owner?: string]

const others: Draft[] = [
  ['数字化转型先锋班', 'laptop', 3, 6, 36, '学习发展部'],
  ['财务共享中心上岗班', 'coins', 4, 2, 16, '财务管理部'],
  ['校招新人集训营', 'rocket', 5, -4, 10, '人力资源部'],
  ['客户经理实战班', 'talk', 6, -30, -1, '销售学院'],
  ['精益改善绿带班', 'gears', 7, -90, -40, '智能制造基地'],
  ['年度安全员复训', 'shield', 7, -120, -115, '智能制造基地'],
  ['海外业务拓展班', 'parcels', 8, 20, 50, '销售学院'],
  ['产品创新工作坊', 'bulb', 2, 25, 27, '产品研发中心'],
  ['新任经理训练营 · 秋季班', 'mountain', 1, 60, 90],
  ['质量工程师认证班', 'checklist', 5, -12, 30, '智能制造基地'],
  ['供应商审核员培训', 'contract', 3, 9, 12],
]

/** The learner's classes, in every state there is. */
export function createClasses(now: number): TrainingClass[] {
  // setHours returns the timestamp itself, here nine in the morning in the server's time zone.
  const today = new Date(now).setHours(9, 0, 0, 0)
  const span = (from: number, to: number) => ({
    startTime: today + from * DAY,
    endTime: today + to * DAY + 8.5 * 3_600_000,
  })
  // `place` must exist in the catalogue: the `!` quiets only the compiler, and destructuring
  // undefined would throw.
  const known = (place: number, status: number, from: number, to: number): TrainingClass => {
    const { id, name: className, coverPath, visits } = catalogue.classes[place]!
    const organization = { name: '学习发展部' }
    const topics = [{ topicId: 'topic-5' }, { topicId: 'topic-1' }]
    return { id, className, coverPath, status, organization, ...span(from, to), topics, visits }
  }
  // The three catalogue classes come first, so the table counts on from 4: its second row has
  // place 1 and becomes class-5, with no cover, no topics and 57 visits.
  return [
    known(0, 5, -10, 50),
    known(1, 5, -3, 25),
    known(2, 3, 12, 40),
    ...others.map(([className, scene, status, from, to, owner], place) => ({
      id: `class-${place + 4}`,
      className,
      coverPath: place === 1 ? null : cover(scene, 2),
      status,
      organization: owner ? { name: owner } : null,
      ...span(from, to),
      topics: place % 2 ? [] : [{ topicId: `topic-${place + 1}` }],
      visits: 40 + place * 17,
    })),
  ]
}

/** As a lesson taught face to face names its classes. */
export const ofLesson = (classes: TrainingClass[]) =>
  classes.map(({ coverPath: bannerPath, ...classInfo }, place) => ({
    id: `lesson-${classInfo.id}`,
    classInfo: { ...classInfo, bannerPath },
    ...(place && { classActivity: { startTime: classInfo.startTime + 2 * DAY } }),
    startTime: classInfo.startTime + DAY,
    finishStatus: Number(classInfo.status === 7),
  }))
