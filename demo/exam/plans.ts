/*
 * Creates the demo's exams, most of them made to show one particular state. The inner function
 * exam fills in defaults and lays each exam's own differences over them; named does the same for
 * items of the catalogue. Periods are counted from the time passed in, so an exam meant to be
 * open, to come or over is so whenever the plans are created. A plan holds nothing about a single
 * member: seeds and signedUp describe the start that all members share.
 */
import * as catalogue from '../company/catalogue'
import { examRules } from '../company/pasted'
import { type Scene, cover } from '../company/pictures'
import type { PaperName } from './questions'

/** An attempt that every member has had already. */
export interface Seed {
  /**
   * 2 is running, 3 submitted, 5 waits for a marker. 6 and 7 are judged, and a single submitted 6
   * makes passStatus return 0.
   */
  status: number
  isReset?: 1
}

/** An exam as its organisers set it up. */
export interface Plan {
  id: string
  name: string
  coverIdPath: string
  topicIds: string
  joinNumber: number
  /** In hundredths. */
  credit: number
  paper: PaperName
  /** In minutes. */
  duration: number
  /** In points. */
  passScore: number
  isShuffled: boolean
  /** 1: one question a page. 2: all on one. */
  paperShowRule: number
  showAnswerRule: number
  /** Answers can be seen 0: after the end, 1: at once, 2: when passed. */
  paperViewRule: number
  /** How often the screen may be left; 0: as one likes. */
  allowSwitchTimes: number
  accessSecret: string
  /**
   * Kept as text and compared as text by checkCode, so leading zeros count.
   */
  personalCode: string
  /**
   * In milliseconds, like endTime. Both ends belong to the period: mayBegin refuses only before
   * the start or after the end.
   */
  startTime: number
  endTime: number
  /**
   * Null where no sign-up is held. signUp in entry.ts refuses when the end is null.
   */
  applicantStartTime: number | null
  applicantEndTime: number | null
  /**
   * 1 makes mayBegin demand a sign-up of status 2.
   */
  needApplicant: number
  /**
   * 1 puts a new sign-up at status 1, waiting, instead of straight at 2.
   */
  applicantNeedAudit: number
  /**
   * 1 makes a phone number and an e-mail address compulsory in the sign-up.
   */
  needFillOutInfo: number
  type: number
  /**
   * 1 is an exam of the general list, 2 belongs to a course, 3 to a training class.
   */
  sourceType: number
  clientType: number
  /**
   * 1 is withdrawn, and mayBegin refuses it before looking at anything else.
   */
  status: number
  /**
   * Null means there is no paper, which also keeps an attempt from beginning.
   */
  paperClass: string | null
  sendToCenter: number
  hasCert: number
  /**
   * 0 closes the exam to those who have passed; 1 lets them sit it again while attempts are left.
   */
  isRepeat: number
  /**
   * 0 sets no limit.
   */
  allowExamTimes: number
  examNotes: string | null
  /**
   * Oldest first: exam-status-32 has a finished attempt followed by the one that was reset.
   */
  seeds: Seed[]
  /** State of the sign-up that every member has: 1 waits, 2 approved, 3 rejected. */
  signedUp: number
}

type Differences = Partial<Plan>

const HOUR = 3_600_000
const DAY = 24 * HOUR

const NOTES =
  '<p>请在网络稳定的环境中作答，考试期间请勿切换应用。</p><p><strong>答案会自动保存</strong>，时间到后系统自动交卷。</p>'

/** In the order of the list, which shows the newest first. */
export function createPlans(at: number): Plan[] {
  // Cut down to the full hour, so 10:25 UTC becomes 10:00 and the periods begin and end on round
  // times.
  const now = at - (at % HOUR)
  // The defaults describe an exam that can begin at once: open since yesterday, no sign-up, three
  // attempts. own is spread last and wins, even where it holds an explicit undefined.
  const exam = (id: string, name: string, scene: Scene, own: Differences = {}): Plan => ({
    id,
    name,
    coverIdPath: cover(scene, 2),
    topicIds: '',
    joinNumber: 0,
    credit: 0,
    paper: 'product',
    duration: 30,
    passScore: 60,
    isShuffled: false,
    paperShowRule: 2,
    showAnswerRule: 1,
    paperViewRule: 1,
    allowSwitchTimes: 0,
    accessSecret: '',
    personalCode: '',
    startTime: now - DAY,
    endTime: now + 7 * DAY,
    applicantStartTime: null,
    applicantEndTime: null,
    needApplicant: 0,
    applicantNeedAudit: 0,
    needFillOutInfo: 0,
    type: 1,
    sourceType: 1,
    clientType: 0,
    status: 0,
    paperClass: 'paper',
    sendToCenter: 0,
    hasCert: 0,
    isRepeat: 1,
    allowExamTimes: 3,
    examNotes: null,
    seeds: [],
    signedUp: 0,
    ...own,
  })

  // Both ends are replaced together; moving only the end would leave the default start in place,
  // and the two would coincide.
  const over = { startTime: now - 9 * DAY, endTime: now - DAY }
  const later = { startTime: now + DAY, endTime: now + 8 * DAY }
  // Takes days from now, negative for the past: (-2, 3) is open, (1, 3) has yet to open and (-5,
  // -1) is closed.
  const signUp = (from: number, to: number) => ({
    needApplicant: 1,
    applicantStartTime: now + from * DAY,
    applicantEndTime: now + to * DAY,
  })
  const signUpOpen = signUp(-2, 3)
  // This object and the two below are shared by several plans, so changing a seed in place would
  // change it in all of them.
  const done = { status: 7 }
  const submitted = { status: 3 }
  const running = { status: 2 }

  // The catalogue must hold at least four exams, as each of these is used below without a check.
  const [first, second, third, fourth] = catalogue.exams
  // as const makes this a tuple, so each part keeps its own type when taken apart.
  const known = ({ id, name, visits }: catalogue.Item) => [id, name, visits] as const
  // The catalogue's cover replaces the one drawn from the scene, and its visits serve as the
  // number of participants. own still comes last.
  const named = (item: catalogue.Item, scene: Scene, own: Differences) => {
    const [id, name, joinNumber] = known(item)
    return exam(id, name, scene, { joinNumber, coverIdPath: item.coverPath, ...own })
  }

  // The first exam has twelve seeds and therefore needs allowExamTimes 0. The id exam-mark and its
  // single seed of status 5 belong together with createMarkings in marking.ts, which builds record
  // ids from that name; renaming one side alone breaks the link.
  return [
    named(first!, 'padlock', {
      paper: 'security',
      paperShowRule: 1,
      duration: 60,
      isShuffled: true,
      allowExamTimes: 0,
      credit: 200,
      examNotes: NOTES,
      topicIds: 'topic-2,topic-4',
      seeds: [7, 6, 8, 7, 7, 6, 4, 3, 7, 5, 6, 2].map((status) => ({ status })),
    }),
    named(second!, 'books', { credit: 50, examNotes: NOTES }),
    named(third!, 'target', {
      paper: 'safety',
      duration: 60,
      credit: 150,
      accessSecret: '246810',
      personalCode: '007',
      examNotes: NOTES,
    }),
    named(fourth!, 'clock', { paper: 'lean', duration: 120, credit: 300 }),
    exam('exam-en', 'Data Security', 'padlock', { joinNumber: 210 }),

    exam('exam-a', '信息安全上岗考试（逐题作答）', 'padlock', {
      paper: 'security',
      paperShowRule: 1,
      isShuffled: true,
      allowSwitchTimes: 3,
      duration: 6,
      examNotes: NOTES,
      joinNumber: 318,
    }),
    exam('exam-pasted', '年度综合测验（试题由文档导入）', 'checklist', {
      paper: 'pasted',
      examNotes: examRules,
      joinNumber: 86,
      seeds: [done],
    }),
    exam('exam-c', '仓储盘点小测（试卷为空）', 'parcels', { paper: 'empty' }),
    exam('exam-pc', '财务系统操作考试（仅限电脑）', 'coins', { clientType: 1 }),
    exam('exam-code', '新品发布保密考试（个人密码）', 'rocket', { personalCode: '007' }),
    exam('exam-course', '课后测验：高效沟通', 'talk', { sourceType: 2 }),
    // Of training classes.
    exam('exam-train-1', '入班摸底测验', 'diploma', {
      joinNumber: 44,
      sourceType: 3,
      startTime: now - 100 * DAY,
      seeds: [done],
      allowExamTimes: 1,
    }),
    exam('exam-train-2', '随堂测验：金字塔原理', 'books', { joinNumber: 12, sourceType: 3 }),
    exam('exam-train-3', '授课能力考核', 'microphone', { joinNumber: 9, sourceType: 3 }),
    exam('exam-train-4', '入班测验补考', 'diploma', { joinNumber: 3, sourceType: 3 }),

    exam('exam-status-1', '班组长竞聘笔试（可以报名）', 'trophy', {
      ...signUpOpen,
      applicantNeedAudit: 1,
    }),
    exam('exam-form', '内训师认证考试（报名需填信息）', 'diploma', {
      ...signUpOpen,
      needFillOutInfo: 1,
    }),
    exam('exam-status-2', '注册安全工程师模拟考（报名审核中）', 'shield', {
      ...signUpOpen,
      applicantNeedAudit: 1,
      signedUp: 1,
    }),
    exam('exam-status-3', '项目管理资格考试（已报名，未开考）', 'target', {
      ...signUpOpen,
      ...later,
      signedUp: 2,
    }),
    exam('exam-status-4', '第四季度产品知识测验（未开始）', 'books', later),
    exam('exam-status-5', '客户服务礼仪测验（可以开始）', 'microphone', { examNotes: NOTES }),
    exam('exam-status-6', '合同法律风险测验（考过一次）', 'contract', { seeds: [done] }),
    exam('exam-status-7', '差旅报销制度测验（次数已用完）', 'coins', {
      seeds: [done],
      allowExamTimes: 1,
    }),
    exam('exam-status-8', '年度合规考试（结束后公布成绩）', 'contract', {
      seeds: [done],
      allowExamTimes: 1,
      paperViewRule: 0,
    }),
    exam('exam-status-10', '海外派驻英语考试（报名未开始）', 'mountain', signUp(1, 3)),
    exam('exam-status-11', '电工特种作业考核（已获证书）', 'bulb', {
      ...over,
      seeds: [{ status: 6 }],
      hasCert: 1,
    }),
    exam('exam-status-12', '新零售业务考试（已撤销）', 'parcels', { status: 1 }),
    exam('exam-status-13', '上半年制度考试（已结束）', 'books', over),
    exam('exam-status-14', '设备点检考试（正在作答）', 'checklist', { seeds: [running] }),
    exam('exam-status-15', '后备干部选拔考试（报名已截止）', 'team', signUp(-5, -1)),
    exam('exam-status-16', '心理健康自测（答卷处理中，可再考）', 'plant', {
      seeds: [submitted],
      type: 3,
    }),
    exam('exam-status-17', '供应链基础测验（答卷处理中）', 'parcels', { seeds: [submitted] }),
    exam('exam-status-18', '叉车驾驶理论考试（已被重置）', 'gears', {
      seeds: [{ status: 2, isReset: 1 }],
    }),
    exam('exam-status-19', '渠道政策考试（考后撤销）', 'chart', { status: 1, seeds: [done] }),
    exam('exam-status-20', '数据分析认证考试（可再考，暂无成绩）', 'chart', {
      seeds: [done],
      paperViewRule: 0,
    }),
    exam('exam-status-21', '专家评审考试（未在名单）', 'research', { sendToCenter: 1 }),
    exam('exam-status-22', '储备店长考试（报名被拒）', 'team', { ...signUpOpen, signedUp: 3 }),
    exam('exam-status-23', '演讲技巧测验（考过两次）', 'player', { seeds: [done, done] }),
    exam('exam-status-24', '时间管理测验（三次已用完）', 'clock', { seeds: [done, done, done] }),
    exam('exam-status-25', '质量体系考试（已结束，答卷未交）', 'checklist', {
      ...over,
      seeds: [running],
    }),
    exam('exam-status-26', '消防演练知识考试（已结束，可看成绩）', 'shield', {
      ...over,
      seeds: [done],
    }),
    exam('exam-status-28', '智能制造考试（试卷同步中）', 'gears', { status: 7 }),
    exam('exam-status-29', '采购流程考试（没有试卷）', 'coins', { paperClass: null }),
    exam('exam-status-30', '校招生转正考试（已报名，等待试卷）', 'diploma', {
      ...signUpOpen,
      paperClass: null,
      signedUp: 2,
    }),
    exam('exam-status-31', '技师评定考试（报名被拒，没有试卷）', 'gears', {
      ...signUpOpen,
      paperClass: null,
      signedUp: 3,
    }),
    exam('exam-status-32', '焊接工艺考试（第二次被重置）', 'gears', {
      seeds: [done, { status: 7, isReset: 1 }],
    }),
    exam('exam-status-33', '涂装工艺考试（唯一一次被重置）', 'blocks', {
      seeds: [{ status: 7, isReset: 1 }],
    }),

    ...[-1, 1, 2, 3, 10].map((showAnswerRule) =>
      exam(
        `exam-answers-${showAnswerRule}`,
        `成绩展示示例（答案规则 ${showAnswerRule}）`,
        'research',
        {
          showAnswerRule,
          paper: 'security',
          paperShowRule: showAnswerRule === 2 ? 1 : 2,
          seeds: [done],
          allowExamTimes: 1,
        },
      ),
    ),
    exam('exam-mark', '服务案例分析考试（待评卷）', 'talk', {
      paper: 'safety',
      seeds: [{ status: 5 }],
    }),
  ]
}
