/*
 * Supplies the people who can be in a class and the tree of departments they belong to. Signed-in
 * members come from the state of the ask and line workers from a fixed list made at load;
 * everybody joins the two in one shape for personOf and peopleOf. People and tree are tied only by
 * organization ids, so a department's id has to be the same on both sides. The trainees of class 2
 * are taken from freshly created members and the workers, and so don't depend on any ask.
 */
import { type Member, createMembers, eastBranch, group } from '../company/members'
import { say } from '../english'
import type { Ask } from '../kernel/kernel'
import { portrait } from '../company/pictures'

/** Whoever can be in a class. */
export type Person = Pick<
  Member,
  | 'id'
  | 'name'
  | 'fullName'
  | 'sex'
  | 'phoneNumber'
  | 'headPortraitPath'
  | 'jobName'
  | 'organization'
>

/**
 * Shared by the workers and the tree, so that both carry the same id and peopleOf finds the
 * workers there.
 */
const line = {
  id: 'dep-line-1',
  name: say('总装一线班组', 'Assembly Line 1'),
  shortName: '总装一线',
}

/**
 * Each row holds the full name, the name used for searching in Latin letters, and the foreign form
 * given to say. The place in the list gives the worker's id, so new names belong at the end.
 */
const names = [
  ['高建国', 'gaojianguo', 'Gao Jianguo'],
  ['罗敏', 'luomin', 'Luo Min'],
  ['梁志强', 'liangzhiqiang', 'Liang Zhiqiang'],
  ['宋丽华', 'songlihua', 'Song Lihua'],
  ['欧阳子墨', 'ouyangzimo', 'Ouyang Zimo'],
  ['许文涛', 'xuwentao', 'Xu Wentao'],
  ['邓小雨', 'dengxiaoyu', 'Deng Xiaoyu'],
  ['曾凡', 'zengfan', 'Zeng Fan'],
  ['彭海燕', 'penghaiyan', 'Peng Haiyan'],
  ['苏航', 'suhang', 'Su Hang'],
  ['卢俊杰', 'lujunjie', 'Lu Junjie'],
  ['蒋雪', 'jiangxue', 'Jiang Xue'],
  ['蔡明', 'caiming', 'Cai Ming'],
  ['贾晨曦', 'jiachenxi', 'Jia Chenxi'],
  ['丁一', 'dingyi', 'Ding Yi'],
  ['魏巍', 'weiwei', 'Wei Wei'],
  ['薛佳怡', 'xuejiayi', 'Xue Jiayi'],
  ['叶知秋', 'yezhiqiu', 'Ye Zhiqiu'],
  ['阎立新', 'yanlixin', 'Yan Lixin'],
  ['余乐', 'yule', 'Yu Le'],
  ['潘思齐', 'pansiqi', 'Pan Siqi'],
  ['杜若', 'duruo', 'Du Ruo'],
  ['戴维', 'daiwei', 'Dai Wei'],
  ['夏沫', 'xiamo', 'Xia Mo'],
  ['钟灵', 'zhongling', 'Zhong Ling'],
  ['汪洋', 'wangyang', 'Wang Yang'],
  ['田甜', 'tiantian', 'Tian Tian'],
  ['任重远', 'renzhongyuan', 'Ren Zhongyuan'],
  ['姜山', 'jiangshan', 'Jiang Shan'],
  ['方圆', 'fangyuan', 'Fang Yuan'],
] as const

/** Of the assembly line, who have no accounts to sign in with. */
const lineWorkers: Person[] = names.map(([fullName, name, foreign], place) => {
  // The place varies the details. The fifth worker, place 4, has no picture and the seventh, place
  // 6, has no phone number, so that both gaps occur. Every sixth from the first on has the other
  // job.
  say(fullName, foreign)
  return {
    id: `worker-${place + 1}`,
    name,
    fullName,
    sex: place % 3 === 1 ? 1 : 0,
    phoneNumber: place % 7 === 6 ? '' : `139${String(51_000_000 + place * 211)}`,
    headPortraitPath: place % 5 === 4 ? '' : portrait((place % 20) + 4),
    jobName: place % 6 ? '装配技师' : '班组长',
    organization: line,
  }
})

/**
 * Copies just the fields of a Person, so nothing else that a member holds gets into an answer.
 */
const asPerson = (one: Member | Person): Person => {
  const { id, name, fullName, sex, phoneNumber, headPortraitPath, jobName, organization } = one
  return { id, name, fullName, sex, phoneNumber, headPortraitPath, jobName, organization }
}

/**
 * Built anew on every call, so changes to the members in the state show at once.
 */
const everybody = ({ state }: Ask) => [...state.account.members.map(asPerson), ...lineWorkers]

/**
 * The id must belong to somebody: for an unknown one this gives undefined despite its type, and
 * callers that take fields from it throw.
 */
export const personOf = (ask: Ask, id: string): Person =>
  everybody(ask).find((one) => one.id === id)!

/** Newcomers, and those who head a class, teach in it, or are in none. */
const OTHERS = [2, 3, 4, 5, 6, 11, 12].map((number) => `member-${number}`)

/** The 45 of class 2. */
export const traineeIds = [...createMembers(), ...lineWorkers]
  .map(({ id }) => id)
  .filter((id) => !OTHERS.includes(id))
  .slice(0, 45)

interface Unit {
  id: string
  name: string
  children: Unit[]
}

const unit = (id: string, name: string, children: Unit[] = []): Unit => ({ id, name, children })

/** The group's departments; one of them has nobody yet. */
export const company = unit(group.id, group.name, [
  unit('dep-product', '产品研发中心'),
  unit('dep-people', '人力资源部'),
  unit('dep-service', '客户服务中心'),
  unit('dep-finance', '财务管理部'),
  unit('dep-factory', '智能制造基地', [
    unit(line.id, line.name),
    unit('dep-line-new', '新产线筹备组'),
  ]),
  unit(eastBranch.id, eastBranch.name, [unit('dep-market', '华东分公司市场部')]),
])

/**
 * Searches depth first from `from` down, and a unit can find itself.
 */
export function unitOf(id: string, from = company): Unit | undefined {
  if (from.id === id) return from
  for (const child of from.children) {
    const found = unitOf(id, child)
    if (found) return found
  }
  return undefined
}

/**
 * The unit itself comes first, then all beneath it: dep-factory gives dep-factory, dep-line-1 and
 * dep-line-new.
 */
const idsWithin = ({ id, children }: Unit): string[] => [id, ...children.flatMap(idsWithin)]

/** Who belongs to a department itself, or, where a name is looked for, also to those beneath it. */
export function peopleOf(ask: Ask, organizationId: string, name: string): Person[] {
  const found = unitOf(organizationId)
  if (!found) return []
  // Browsing shows one level, searching goes down. For dep-factory an empty name gives only its
  // own people, while any other name also looks among the workers of dep-line-1.
  const ids = name ? idsWithin(found) : [found.id]
  return everybody(ask).filter(
    (one) =>
      ids.includes(one.organization.id) &&
      (one.fullName.includes(name) || one.name.includes(name.toLowerCase())),
  )
}
