/*
 * Makes the demo's questionnaires when the module loads and tells the status of each at a given
 * moment. `questionnaire` fills in defaults from the number at the end of the id and from a phase,
 * which sets the days of start and end; the fields in `own` then win over them. Only drafts and
 * revoked ones carry a fixed status. The others move from one status to the next as time passes,
 * because `statusOf` compares their times with the `now` it is handed.
 */
import * as catalogue from '../company/catalogue'
import { type Scene, cover } from '../company/pictures'
import type { PaperName } from './questions'

/** 1 unpublished, 2 not started, 3 in progress, 4 over, 5 revoked. */
export type Status = 1 | 2 | 3 | 4 | 5

export interface Questionnaire {
  id: string
  name: string
  paper: PaperName
  /** Of one that isn't in use; else the times decide. */
  fixedStatus: 1 | 5 | null
  startTime: number
  endTime: number
  joinNumber: number
  coverId: string | null
  publishOrganization: { name: string } | null
  /**
   * Ids joined by commas, as in "topic-1,topic-10"; an empty text where there are none.
   */
  topicIds: string
  notice: string | null
  /** 2: one question a page. */
  answerPaperRule: 1 | 2
  permitViewCount: 0 | 1
  /** Kind of questionnaire: 1 an evaluation, 2 a survey. */
  type: 1 | 2
  /** Nobody may answer it. */
  isClosedToAll?: boolean
}

const DAY = 24 * 3_600_000
const HOUR = 3_600_000
/**
 * Nine in the morning, local time, of the day on which the module was loaded. It isn't renewed, so
 * in a process that runs for days the questionnaires grow older.
 */
const today = new Date().setHours(9, 0, 0, 0)

type Phase = 'running' | 'soon' | 'over' | 'draft' | 'revoked'
/**
 * Days counted from `today`. One that is "soon" starts five days after loading and from then on
 * counts as in progress.
 */
const SPANS: Record<Phase, [from: number, to: number]> = {
  running: [-9, 21],
  soon: [5, 26],
  over: [-60, -12],
  draft: [10, 40],
  revoked: [-20, 10],
}

function questionnaire(
  id: string,
  name: string,
  scene: Scene,
  phase: Phase,
  own: Partial<Questionnaire> = {},
): Questionnaire {
  const [from, to] = SPANS[phase]
  // "survey-8" gives 8, and an id that doesn't end in a number gives 1. All that varies between
  // questionnaires hangs on this number, so a new id also changes the cover, the topic and the
  // members.
  const number = Number(id.split('-').at(-1)) || 1
  // For number 8: 24 + 376 % 380 makes 400 members, and the topic is "topic-9"; number 12 wraps
  // round to "topic-1". Nobody has joined one that hasn't started. The end lies nine hours after
  // the morning hour, at six in the evening.
  return {
    id,
    name,
    paper: 'short',
    fixedStatus: phase === 'draft' ? 1 : phase === 'revoked' ? 5 : null,
    startTime: today + from * DAY,
    endTime: today + to * DAY + 9 * HOUR,
    joinNumber: phase === 'soon' || phase === 'draft' ? 0 : 24 + ((number * 47) % 380),
    coverId: cover(scene, number % 2 ? 1 : 2),
    publishOrganization: { name: '人力资源部' },
    topicIds: `topic-${(number % 12) + 1}`,
    notice: null,
    answerPaperRule: 1,
    permitViewCount: 0,
    type: 2,
    ...own,
  }
}

/**
 * Taken by position: the catalogue has to keep at least three surveys in this order, or loading
 * fails or the names land on the wrong papers.
 */
const [needs, canteen, evaluation] = catalogue.surveys

const main: Questionnaire[] = [
  questionnaire('survey-1', needs!.name, 'research', 'running', {
    paper: 'needs',
    coverId: needs!.coverPath,
    joinNumber: 742,
    topicIds: 'topic-1,topic-10',
    notice:
      '<p>问卷大约需要<b>两分钟</b>，结果只用于安排明年的课程。</p><p>带 * 的题目必须回答。</p>',
  }),
  questionnaire('survey-2', canteen!.name, 'plant', 'running', {
    paper: 'canteen',
    coverId: canteen!.coverPath,
    joinNumber: 318,
    topicIds: 'topic-11',
    notice: '<p>匿名填写，提交后可以查看统计结果。</p>',
    answerPaperRule: 2,
    permitViewCount: 1,
  }),
  questionnaire('survey-3', evaluation!.name, 'chart', 'running', {
    paper: 'evaluation',
    coverId: evaluation!.coverPath,
    notice: '<p>请根据课堂上的真实感受作答，每位讲师单独评价。</p>',
    type: 1,
  }),
  questionnaire('survey-4', '新办公区搬迁意见征集', 'blocks', 'over', { permitViewCount: 1 }),
  questionnaire('survey-5', '年会节目投票', 'trophy', 'over'),
  questionnaire('survey-6', '管理层领导力自评', 'mountain', 'running', { isClosedToAll: true }),
  questionnaire('survey-7', '班车路线优化建议', 'clock', 'running', {
    publishOrganization: null,
    coverId: null,
    topicIds: '',
  }),
]

const others: [string, Scene, Phase][] = [
  ['新员工入职体验回访', 'rocket', 'running'],
  ['学习平台使用反馈', 'laptop', 'running'],
  ['内部讲师意向登记', 'microphone', 'running'],
  ['读书会选书投票', 'books', 'running'],
  ['健康体检项目意见', 'plant', 'running'],
  ['远程办公情况摸底', 'laptop', 'running'],
  ['客户服务流程自查', 'talk', 'running'],
  ['安全隐患随手报', 'shield', 'running'],
  ['导师制实施效果', 'team', 'running'],
  ['设备使用满意度', 'gears', 'running'],
  ['明年培训预算建议', 'coins', 'soon'],
  ['部门协作评价', 'blocks', 'soon'],
  ['数字化工具需求', 'chart', 'soon'],
  ['春季团建方案征集', 'mountain', 'soon'],
  ['办公用品采购意见', 'parcels', 'soon'],
  ['信息安全意识摸底', 'padlock', 'over'],
  ['直播课时间偏好', 'player', 'over'],
  ['企业文化认知度', 'bulb', 'over'],
  ['职业发展通道反馈', 'target', 'over'],
  ['绩效面谈回访', 'talk', 'over'],
  ['合同审批流程体验', 'contract', 'over'],
  ['校招生培养反馈', 'diploma', 'over'],
  ['停车位分配意见', 'checklist', 'over'],
  ['创新提案方向', 'bulb', 'draft'],
  ['年度优秀课程评选', 'trophy', 'draft'],
  ['差旅标准调整意见', 'coins', 'revoked'],
  ['工服款式投票', 'checklist', 'revoked'],
]

/**
 * The numbers go on from the seven in `main`, so the first of `others` is "survey-8". Another
 * entry in `main` needs the 8 raised, or two would share an id. `classSurvey` stays out of this
 * list; `find` in `records.ts` adds it for itself.
 */
export const questionnaires: Questionnaire[] = [
  ...main,
  ...others.map(([name, scene, phase], place) =>
    questionnaire(`survey-${place + 8}`, name, scene, phase),
  ),
]

/** Of the training classes, which have a service of their own. */
export const classSurvey = questionnaire('class-survey-1', '开班满意度调查', 'diploma', 'running', {
  paper: 'survey',
  notice: '<p>请在结班前完成，感谢你的反馈。</p>',
})

/** What the class 内训师认证培训班 asks of its members. */
export const classActivity = {
  id: 'class-activity-1',
  classId: 'class-2',
  lecturers: [
    { id: 'lecturer-1', lecturerName: '吴雨桐' },
    { id: 'lecturer-2', lecturerName: '冯子涵' },
  ],
}

export const statusOf = (
  { fixedStatus, startTime, endTime }: Questionnaire,
  now: number,
): Status => {
  // Goes before the times: a draft stays at 1 even when its start has passed.
  if (fixedStatus) return fixedStatus
  if (now < startTime) return 2
  // Both ends belong to the time in progress: exactly at `startTime` and exactly at `endTime` the
  // status is 3.
  return now > endTime ? 4 : 3
}
