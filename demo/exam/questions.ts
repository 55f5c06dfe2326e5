/*
 * Holds the exam papers. Small makers turn points and texts into drafts without ids, reading nests
 * drafts under a shared text, and numbered walks the finished list and gives ids to questions,
 * sub-questions and options. The results are kept by name in papers. They are built once, when the
 * module loads, and several exams share a paper, so nobody may write to a question.
 */
import { productionLine } from '../company/pictures'

export interface Option {
  id: string
  /**
   * The place as text, counted from "0"; numbered ends the option's id with it.
   */
  name: string
  /** "0" marks a right option; of a sorting question, its place in the right order. */
  type: string
  /**
   * The text to choose from; for blanks and essays the reference answer, for true or false "1" or
   * "0".
   */
  value: string
}

export interface Question {
  id: string
  /** 1 single choice, 2 multiple choice, 3 true or false, 4 blanks, 5 essay, 6 reading, 8 sorting. */
  type: 1 | 2 | 3 | 4 | 5 | 6 | 8
  /** In hundredths. */
  score: number
  content: string
  parsing: string
  questionAttrCopys: Option[]
  /**
   * Empty for all types but 6, since numbered turns missing subs into an empty list.
   */
  subs: Question[]
}

/**
 * An id depends on the place in the paper, which is unknown while a question is being written.
 */
type Draft = Omit<Question, 'id' | 'subs'> & { subs?: Draft[] }

/**
 * typeOf is asked for each place, from 0. For choice, "AC" with three values gives "0", "1", "0";
 * for sorting, "CAB" gives "1", "2", "0", because A comes second, B third and C first. The ids
 * stay blank until numbered fills them in.
 */
const options = (values: string[], typeOf: (place: number) => string) =>
  values.map((value, place) => ({ id: '', name: String(place), type: typeOf(place), value }))

/**
 * Callers give whole points; 5 becomes 500 here, and nowhere else.
 */
const draft = (
  type: Question['type'],
  points: number,
  content: string,
  questionAttrCopys: Option[],
  parsing = '',
): Draft => ({ type, score: points * 100, content, parsing, questionAttrCopys })

/** `right` names the right options, as in "AC". */
export const choice = (
  points: number,
  content: string,
  right: string,
  values: string[],
  parsing?: string,
) =>
  draft(
    right.length > 1 ? 2 : 1,
    points,
    content,
    options(values, (place) => (right.includes('ABCDEFGH'[place]!) ? '0' : '1')),
    parsing,
  )

/**
 * There is one option, and its value is the right answer. Its type is "0" even when the statement
 * is false, so type does not tell true from false here.
 */
export const judgement = (points: number, content: string, isTrue: boolean, parsing?: string) =>
  draft(
    3,
    points,
    content,
    options([isTrue ? '1' : '0'], () => '0'),
    parsing,
  )

/** Each "____" in the content is a blank. */
export const blanks = (points: number, content: string, reference: string) =>
  draft(
    4,
    points,
    content,
    options([reference], () => '0'),
  )

/**
 * Like blanks, it stores the reference answer as the value of a single option.
 */
export const essay = (points: number, content: string, reference: string, parsing?: string) =>
  draft(
    5,
    points,
    content,
    options([reference], () => '0'),
    parsing,
  )

/** `right` is the right order, as in "CAB". */
export const sorting = (points: number, content: string, right: string, values: string[]) =>
  draft(
    8,
    points,
    content,
    options(values, (place) => String(right.indexOf('ABCDEFGH'[place]!))),
  )

/**
 * The subs' scores are in hundredths already. Passing their sum to draft would multiply it by 100
 * again, so draft gets 0 and the sum replaces it: subs of 10, 5 and 5 points give 2000.
 */
export const reading = (content: string, subs: Draft[]): Draft => ({
  ...draft(6, 0, content, []),
  score: subs.reduce((sum, { score }) => sum + score, 0),
  subs,
})

/**
 * Works on copies and calls itself for the subs with the question's id as prefix, so ids stay
 * unique within the paper at any depth.
 */
const numbered = (drafts: Draft[], prefix: string): Question[] =>
  drafts.map((one, place) => {
    // Questions count from 1 but options from 0: the first option of the first sub of safety's
    // seventh question is safety-7-1-0. Inserting a question shifts the ids of those after it.
    const id = `${prefix}-${place + 1}`
    return {
      ...one,
      id,
      questionAttrCopys: one.questionAttrCopys.map((option) => ({
        ...option,
        id: `${id}-${option.name}`,
      })),
      subs: numbered(one.subs ?? [], id),
    }
  })

/**
 * The points add up to 100, the reading counting 20 through its subs; safety and product add up to
 * 100 too. Keep it so, because a plan's passScore is in points.
 */
const security = [
  choice(
    10,
    '收到一封自称“IT 服务台”的邮件，要求点击链接重新验证密码。最稳妥的做法是？',
    'C',
    [
      '立即点击，避免账号被停用',
      '回复邮件询问对方身份',
      '不点击链接，通过公司内部渠道核实并上报',
      '转发给同事，请他们先试',
    ],
    '钓鱼邮件常借“服务台”“财务”之名制造紧迫感。<b>先核实，再行动。</b>',
  ),
  choice(5, '下列哪个密码最难被猜中？', 'B', [
    'Qinglan2026',
    'tomato-7river-Lamp!',
    '13800138000',
    'P@ssw0rd',
  ]),
  choice(
    10,
    '离开工位时，应当做到哪些？',
    'ABD',
    ['锁定电脑屏幕', '收好含客户信息的纸质文件', '把门禁卡留在桌上', '带走或锁好移动存储设备'],
    '门禁卡要随身携带，不得转借。',
  ),
  choice(5, '以下哪些属于公司的敏感数据？', 'ACD', [
    '客户联系方式',
    '官网上的产品介绍',
    '未发布的财务报表',
    '员工的证件号码',
  ]),
  judgement(5, '只要装了杀毒软件，就可以放心打开陌生邮件的附件。', false),
  judgement(5, '发现数据可能泄露时，应当在第一时间上报，而不是先自行调查。', true),
  sorting(10, '请把处置账号被盗的步骤排成正确的顺序。', 'BDCA', [
    '写下经过，参加复盘',
    '在可信的设备上修改密码',
    '检查最近的登录和转发记录',
    '联系服务台冻结账号',
  ]),
  blanks(
    10,
    '公司把数据分为公开、____、秘密和____四个等级。',
    '第一空：内部；第二空：机密（或“绝密”）',
  ),
  essay(
    20,
    '请结合您的岗位，说明如何在对外协作中保护客户数据。（不少于 50 字）',
    '要点：最小授权、脱敏、使用公司认可的传输工具、签署保密协议、项目结束后回收权限。',
  ),
  reading(
    '<p>某日 9:10，小周在地铁上用公共无线网络登录了公司邮箱。10:05，他收到“异地登录”的提醒，以为是系统误报，便没有理会。14:30，多位客户反映收到以他的名义发出的付款通知。</p>',
    [
      essay(
        10,
        '如果您是小周，10:05 时会怎么做？',
        '立即改密码、退出所有设备并上报，不把提醒当作误报。',
      ),
      choice(5, '事件最可能的起因是？', 'A', [
        '在不安全的网络中登录',
        '客户的电脑中毒',
        '邮箱容量已满',
      ]),
      choice(5, '哪些措施能减少损失？', 'AB', ['开启两步验证', '及时处理登录提醒', '关闭所有提醒']),
    ],
  ),
]

const safety = [
  choice(10, '进入受限空间作业前，首先应当？', 'B', [
    '直接进入，快速完成',
    '检测气体并办理作业许可',
    '安排两人同时进入',
    '关闭照明',
  ]),
  choice(10, '下列哪种灭火器适用于带电设备火灾？', 'C', [
    '清水灭火器',
    '泡沫灭火器',
    '二氧化碳灭火器',
  ]),
  choice(15, '班前会应当包含哪些内容？', 'ABC', [
    '当天的作业风险',
    '防护用品检查',
    '人员精神状态确认',
    '下班聚餐安排',
  ]),
  judgement(5, '设备检修时只要按下急停按钮，就可以不挂牌上锁。', false),
  blanks(10, '安全生产的方针是“安全第一、____、____”。', '预防为主；综合治理'),
  essay(
    30,
    '请描述您所在区域的一处隐患，并给出整改方案。',
    '要点：隐患位置与后果、临时措施、长期措施、责任人和期限。',
    '<p>只写“加强管理”不得分：<b>措施要有责任人和期限。</b></p>',
  ),
  reading(
    '<p>叉车司机老李倒车时没有鸣笛，碰倒了货架旁的一名拣货员，所幸只是轻微擦伤。调查发现，当天通道上堆放了待退的托盘。</p>',
    [
      choice(10, '事故的直接原因是？', 'A', [
        '倒车时未鸣笛、未观察',
        '拣货员走得太慢',
        '仓库照明过亮',
      ]),
      essay(
        10,
        '您会怎样改进这条通道？',
        '划线分开人车、清理托盘、加装广角镜和倒车报警，并每日巡查。',
      ),
    ],
  ),
]

const product = [
  choice(
    20,
    '青澜智能网关支持的最大接入设备数是？',
    'C',
    ['64 台', '128 台', '256 台', '512 台'],
    '二代网关从 128 台提高到 256 台。',
  ),
  choice(20, '客户要求把数据留在本地，应当推荐哪种部署方式？', 'B', [
    '公有云',
    '私有化部署',
    '试用版',
  ]),
  choice(20, '标准版的保修期是多久？', 'A', ['两年', '一年', '半年']),
  choice(
    20,
    '网关可以通过哪些方式联网？',
    'ACD',
    ['以太网', '红外线', '4G', 'Wi-Fi'],
    '红外线只用于近距离的调试。',
  ),
  judgement(20, '网关断网后，本地的自动化规则仍会继续运行。', true),
]

/**
 * The half-year column is the sum of the six months, so change them together. The question that
 * uses the table relies on line C having the highest total, 9,362.
 */
const table = `<table border="1"><tr>${['产线', '一月', '二月', '三月', '四月', '五月', '六月', '上半年合计', '同比'].map((head) => `<th>${head}</th>`).join('')}</tr>${[
  ['A 线', '1,204', '986', '1,310', '1,287', '1,402', '1,455', '7,644', '+6.2%'],
  ['B 线', '980', '812', '1,105', '1,098', '1,150', '1,203', '6,348', '-1.4%'],
  ['C 线', '1,530', '1,290', '1,602', '1,588', '1,640', '1,712', '9,362', '+11.8%'],
]
  .map((row) => `<tr>${row.map((cell) => `<td>${cell}</td>`).join('')}</tr>`)
  .join('')}</table>`

/** A hundred questions: a wide table, a picture, and many small sums. */
const lean = [
  choice(1, `根据下表，上半年合计产量最高的是哪条产线？${table}`, 'C', ['A 线', 'B 线', 'C 线']),
  choice(1, `<p>看图：哪个工位是瓶颈？</p><img src="${productionLine}">`, 'B', [
    '下料',
    '焊接',
    '装配',
    '包装',
  ]),
  ...Array.from({ length: 66 }, (_, place) => {
    // The pace rises by 3 from 24 and the hours run from 4 to 8, so the sums differ from question
    // to question.
    const [pace, hours] = [24 + place * 3, 4 + (place % 5)]
    const made = pace * hours
    // An hour too little, ten pieces too many, an hour too many. As the pace is at least 24, the
    // three never coincide with each other or with the right number.
    const wrong = [made - pace, made + 10, made + pace]
    const right = place % 4
    // Slips the right number in at its place. For place 1, 27 pieces in 5 hours make 135, and the
    // values become 108, 135, 145, 162 with B as the right letter.
    const values = [...wrong.slice(0, right), made, ...wrong.slice(right)]
    return choice(
      1,
      `某工位每小时完成 ${pace} 件，连续工作 ${hours} 小时，共完成多少件？`,
      'ABCD'[right]!,
      values.map((one) => `${one} 件`),
    )
  }),
  ...Array.from({ length: 15 }, (_, place) =>
    choice(1, `第 ${place + 1} 次现场改善中，哪些属于浪费？`, 'AC', [
      `等待来料 ${place + 3} 分钟`,
      '按标准作业装配',
      `多搬运 ${(place + 2) * 5} 米`,
      '首件检验',
    ]),
  ),
  ...Array.from({ length: 13 }, (_, place) =>
    judgement(
      1,
      `节拍为 ${30 + place * 5} 秒时，一小时最多产出 ${Math.floor(3600 / (30 + place * 5)) + (place % 2)} 件。`,
      place % 2 === 0,
    ),
  ),
  sorting(1, '请按实施顺序排列 5S。', 'BADC', ['整顿', '整理', '清洁', '清扫']),
  blanks(1, '精益生产的两大支柱是____和____。', '准时化；自働化'),
  essay(2, '请写出一条您本周能落实的改善建议。', '具体、可衡量、有期限即可。'),
  reading('<p>换型时间由 45 分钟缩短到 18 分钟，每天换型 3 次。</p>', [
    choice(1, '每天节省多少分钟？', 'B', ['27', '81', '54']),
  ]),
]

/**
 * satisfies checks the questions but keeps the exact keys; with a type annotation instead,
 * PaperName would widen to string.
 */
export const papers = {
  security: numbered(security, 'security'),
  safety: numbered(safety, 'safety'),
  product: numbered(product, 'product'),
  lean: numbered(lean, 'lean'),
  empty: [],
} satisfies Record<string, Question[]>

export type PaperName = keyof typeof papers
