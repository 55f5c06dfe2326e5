/*
 * Builds the practice papers once, at load, from questions written here and, in four papers,
 * questions borrowed from the exams. One builder handles them all: it drops the types that can't
 * be practised, renumbers the rest, marks each option right or wrong and adds made-up answer
 * statistics. These depend only on a question's place, so they are the same after every start, but
 * moving a question changes its ids and its statistics.
 */
import { type Question, choice, judgement } from '../exam/drafts'
import { papers as examPapers } from '../exam/questions'

/** Exams ask some of these, too. What is typed or sorted can't be practised. */
type Asked = Pick<Question, 'type' | 'content' | 'parsing' | 'questionAttrCopys'>

/**
 * Exam type to practice type: 1 becomes 0, 2 becomes 1, and 3 stays 3. A type without an entry is
 * dropped from the paper, so adding one here also lets its questions in.
 */
const KINDS: Partial<Record<Question['type'], number>> = { 1: 0, 2: 1, 3: 3 }

/**
 * An exam option has this as its type when it is right; the practice option says isRight 1
 * instead, and 0 for any other type.
 */
const RIGHT = '0'

/** A true/false exam question holds only the right value, a practice question both. */
const optionsOf = ({ type, questionAttrCopys }: Asked) =>
  type === 3
    ? ['1', '0'].map((value) => ({ value, isRight: Number(questionAttrCopys[0]!.value === value) }))
    : questionAttrCopys.map((option) => ({
        value: option.value,
        isRight: Number(option.type === RIGHT),
      }))

/**
 * Filters before numbering, so ids have no gaps: if the second of three questions is dropped, the
 * third becomes practice-1-2 and its first option practice-1-2-0. Every sixth question has no
 * analysis.
 */
const paper = (id: string, name: string, asked: Asked[]) => ({
  id,
  name,
  questions: asked
    .filter(({ type }) => type in KINDS)
    .map((one, place) => ({
      id: `${id}-${place + 1}`,
      type: KINDS[one.type]!,
      content: one.content,
      parsing: one.parsing,
      questionAttrCopys: optionsOf(one).map((option, position) => ({
        id: `${id}-${place + 1}-${position}`,
        name: position,
        ...option,
      })),
      answerAnalysis: place % 6 === 5 ? null : analysis(place),
    })),
})

/**
 * Place 4, for example, gives 1286 - 148 = 1138 answers, a rate of 666,667 + 32,000 = 698,667
 * (332,000 wraps at 300,000) and errorOptional 1.
 */
const analysis = (place: number) => ({
  answerTimes: 1286 - place * 37,
  rightRate: 666_667 + ((place * 83_000) % 300_000),
  errorOptional: place % 4 === 3 ? null : place % 3,
})

export type Paper = ReturnType<typeof paper>

/**
 * Has to stand below analysis, which the builder already calls while this list is being made.
 */
export const practicePapers: Paper[] = [
  paper('practice-1', '信息安全自测', [
    choice(
      1,
      '哪些做法能保护您的账号？',
      'AB',
      ['开启两步验证', '每个系统使用不同的密码', '把密码写在便签上', '与同事共用一个账号'],
      '两步验证能挡住大多数盗号；<b>不同的密码</b>让一处泄露不会牵连别处。',
    ),
    ...examPapers.security,
    choice(1, '在机场需要连接网络处理合同，应当优先选择？', 'B', [
      '免费公共无线网络',
      '手机热点加公司 VPN',
      '邻座旅客的热点',
    ]),
    judgement(1, '离职同事的账号可以先留着，方便交接时查资料。', false),
  ]),
  paper('practice-2', '安全生产法规练习', [
    ...examPapers.safety,
    choice(1, '发生生产安全事故后，现场人员应当立即向谁报告？', 'A', [
      '本单位负责人',
      '媒体记者',
      '下一班同事',
    ]),
    judgement(1, '从业人员有权拒绝违章指挥和强令冒险作业。', true, '这是法律赋予的权利。'),
  ]),
  paper('practice-3', '智能网关产品知识', examPapers.product),
  paper('practice-4', '精益生产一百题', examPapers.lean),
  paper('practice-5', '每日一题', [
    choice(
      1,
      '会议超时最常见的原因是？',
      'A',
      ['没有明确的议题和结论', '会议室太小', '参会人太少'],
      '先写下要做的决定，再发会议邀请。',
    ),
  ]),
  paper('practice-6', '项目管理基础', [
    choice(1, '项目的三重约束是？', 'ABC', ['范围', '时间', '成本', '办公地点']),
    choice(1, '关键路径上的任务延期两天，项目总工期会？', 'C', ['不变', '提前', '至少延期两天']),
    judgement(1, '风险登记册只在项目启动时填写一次。', false),
  ]),
  paper('practice-7', '客户服务规范', [
    choice(1, '客户情绪激动时，首先应当？', 'B', [
      '解释公司的规定',
      '倾听并表示理解',
      '请客户稍后再来',
    ]),
    choice(1, '结束通话前要确认什么？', 'AC', ['问题已经解决', '客户的年龄', '后续联系方式']),
    judgement(1, '承诺客户的回电时间必须记录在工单里。', true),
  ]),
  paper('practice-8', '差旅与报销制度', [
    choice(1, '出差结束后应当在几个工作日内提交报销？', 'B', ['3 个', '10 个', '60 个']),
    judgement(1, '电子发票打印后可以重复报销。', false),
  ]),
  paper('practice-9', '新员工入职知识', [
    choice(1, '忘记门禁卡时应当？', 'A', ['到前台登记领取临时卡', '跟随同事进入', '请假回家']),
    judgement(1, '试用期员工同样享有培训机会。', true),
  ]),
  paper('practice-10', '设备点检标准作业（适用于一号至六号车间全部冲压与焊接设备）', [
    choice(1, '点检发现异响时应当？', 'C', ['继续生产', '调高转速', '停机并上报']),
    judgement(1, '点检记录可以在月底统一补填。', false),
  ]),
  paper('practice-11', '财务报表入门', [
    choice(1, '反映某一时点财务状况的是？', 'A', ['资产负债表', '利润表', '现金流量表']),
    judgement(1, '利润为正，现金流就一定为正。', false, '应收账款会占用现金。'),
  ]),
  paper('practice-12', '商务礼仪小测', [
    choice(1, '递送名片时，名片的文字应当朝向？', 'B', ['自己', '对方', '地面']),
    judgement(1, '线上会议迟到时可以不打招呼直接发言。', false),
  ]),
]
