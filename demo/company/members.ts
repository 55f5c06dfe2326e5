/*
 * Builds the people and organisations of the demo. `createMembers` passes short rows through
 * `person`, which derives the rest of a record from the number, name and department and lets a
 * row's own fields replace what was derived. The records are new at each call, but the
 * organisations inside them are shared objects, so a change to one of those would show in other
 * members and later runs.
 */
import { portrait } from './pictures'

export interface Organization {
  id: string
  name: string
  shortName: string
}

export interface Member {
  id: string
  name: string
  fullName: string
  password: string
  phoneNumber: string
  email: string
  sex: number
  jobName: string
  headPortraitPath: string
  /** What the member has written about learning. */
  summary?: string
  /**
   * The member's department. The two below are the company it belongs to, which is the east branch
   * for the market department and the group for the others, and the root, which is the group for
   * everyone.
   */
  organization: Organization
  companyOrganization: Organization
  rootOrganization: Organization
  /** 0 until the first sign-in's questions are answered. */
  initSetting: number
  /** The password is the one that the administrator gave out. */
  initialPassword: boolean
  locked: boolean
}

const organization = (id: string, name: string, shortName = name): Organization => ({
  id,
  name,
  shortName,
})

export const group = organization('5f1c7a52-8d3e-4b60-9a17-2c64e0b9d301', '青澜集团', '青澜')
export const eastBranch = organization('8b0e4d17-63fa-4c95-b2d8-71f5a9c3e602', '华东分公司')
export const salesSchool = organization('d27f9b64-10c8-4e3a-8f56-3ab7c5e81903', '销售学院')

const departments = {
  product: organization('dep-product', '产品研发中心'),
  market: organization('dep-market', '华东分公司市场部'),
  people: organization('dep-people', '人力资源部'),
  service: organization('dep-service', '客户服务中心'),
  finance: organization('dep-finance', '财务管理部'),
  factory: organization('dep-factory', '智能制造基地'),
}

type Department = keyof typeof departments

/**
 * Numbers of the members whose `sex` is 1; the others get 0. Colleagues are numbered from 4, so 4
 * is the first row of their list and 24 the last.
 */
const women = [2, 4, 6, 9, 11, 14, 16, 17, 19, 22, 24]

function person(
  number: number,
  name: string,
  fullName: string,
  department: Department,
  jobName: string,
  own: Partial<Member> = {},
): Member {
  // `own` is spread last so that it wins over derived values, as with the colleague whose phone
  // number is empty. The phone number is 138 and eight digits: member 4 has 26,000,000 + 4 × 137 =
  // 26,000,548.
  return {
    id: `member-${number}`,
    name,
    fullName,
    password: `${name[0]!.toUpperCase()}${name.slice(1)}-2026`,
    phoneNumber: `138${String(26_000_000 + number * 137)}`,
    email: `${name}@qinglan.example`,
    sex: women.includes(number) ? 1 : 0,
    jobName,
    headPortraitPath: portrait(number),
    organization: departments[department],
    companyOrganization: department === 'market' ? eastBranch : group,
    rootOrganization: group,
    initSetting: 1,
    initialPassword: false,
    locked: false,
    ...own,
  }
}

/**
 * The place in this list gives the member's number. Add new rows at the end: one in the middle
 * would shift the ids, phone numbers, portraits and sexes of everyone after it.
 */
const colleagues: [string, string, Department, string, Partial<Member>?][] = [
  ['emma', 'Emma Clarke', 'product', 'Senior Product Designer'],
  ['zhaoyifan', '赵一帆', 'product', '高级前端工程师'],
  ['sunwanqing', '孙婉清', 'people', '培训发展经理'],
  ['liuhaoran', '刘浩然', 'service', '客户成功主管'],
  ['huangsiyuan', '黄思远', 'factory', '精益生产工程师'],
  ['xujingyi', '徐静怡', 'finance', '预算分析师'],
  ['zhengkai', '郑凯', 'market', '区域销售经理'],
  ['wuyutong', '吴雨桐', 'people', '组织发展顾问'],
  ['fengzihan', '冯子涵', 'product', '数据分析师'],
  ['hanlei', '韩磊', 'factory', '设备维护班长', { phoneNumber: '' }],
  ['tangxiaoou', '唐小鸥', 'service', '服务质量专员', { email: '' }],
  ['caomingzhe', '曹明哲', 'market', '解决方案顾问'],
  ['pengruoxi', '彭若溪', 'finance', '税务主管'],
  ['songjiayi', '宋佳怡', 'market', '品牌策划'],
  ['dongchen', '董晨', 'product', '测试工程师'],
  ['yuanfang', '袁芳', 'people', '招聘主管'],
  ['luzhiyuan', '陆致远', 'factory', '安全环保主管'],
  ['jiangnan', '江楠', 'service', '技术支持工程师'],
  ['weixinran', '魏欣然', 'finance', '审计专员'],
  ['shenmo', '沈默', 'product', '架构师'],
  ['qianduoduo', '钱多多', 'market', '渠道经理'],
]

/** Fresh records for one run of the demo. */
export function createMembers(): Member[] {
  return [
    person(1, 'learner', '林晓', 'product', '产品经理'),
    person(2, 'newcomer', '周予安', 'market', '市场专员', {
      initSetting: 0,
      initialPassword: true,
    }),
    person(3, 'locked', '陈默', 'finance', '会计', { locked: true }),
    ...colleagues.map(([name, fullName, department, jobName, own], place) =>
      person(place + 4, name, fullName, department, jobName, own),
    ),
  ]
}
