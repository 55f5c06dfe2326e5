/**
 * Holds the papers that questionnaires refer to by name and turns them into questions with ids.
 * Small builders for each type lay their own fields over the defaults of `draft`; a paper is a
 * list of such drafts without ids, since several questionnaires may use the same one.
 * `questionsOf` gives the ids when asked, from the questionnaire and the position. Options are
 * likewise named by position, so the order in a paper is part of what stored answers mean.
 */
export interface Option {
  /** Its ordinal, which answers name it by. */
  name: string
  value: string
}

export interface Question {
  id: string
  /** 1 single choice, 2 multiple choice, 5 text, 9 matrix scale. */
  type: 1 | 2 | 5 | 9
  content: string
  required: 0 | 1
  dimensionName: string | null
  /**
   * Empty for text and for a matrix, whose options hang on its rows.
   */
  questionAttrs: Option[]
  /**
   * Rows have no id: an answer lists its choices in the same order as these.
   */
  subs: { content: string; questionAttrs: Option[] }[]
  /**
   * Both limits count ticked options, and null sets none. The lower one doesn't force an answer;
   * `required` does that.
   */
  min: number | null
  max: number | null
  isRemark: 0 | 1
}

type Draft = Omit<Question, 'id'>
type Own = Partial<Draft>

/**
 * Names start at "0", so the answer "0,2" means the first and the third option.
 */
const options = (values: string[]) => values.map((value, place) => ({ name: `${place}`, value }))

const draft = (type: Question['type'], content: string, own: Own): Draft => ({
  type,
  content,
  required: 1,
  dimensionName: null,
  questionAttrs: [],
  subs: [],
  min: null,
  max: null,
  isRemark: 0,
  ...own,
})

const single = (content: string, values: string[], own: Own = {}) =>
  draft(1, content, { questionAttrs: options(values), ...own })

const multiple = (content: string, values: string[], own: Own = {}) =>
  draft(2, content, { questionAttrs: options(values), ...own })

const text = (content: string, own: Own = {}) => draft(5, content, own)

const SCALE = ['非常满意', '比较满意', '一般', '不太满意', '很不满意']

/**
 * Each row gets the whole scale as options of its own, which lets the statistics be counted row by
 * row.
 */
const matrix = (content: string, rows: string[], own: Own = {}) =>
  draft(9, content, {
    subs: rows.map((row) => ({ content: row, questionAttrs: options(SCALE) })),
    ...own,
  })

const papers = {
  needs: [
    single('你现在的岗位类别是？', ['研发与产品', '市场与销售', '生产与供应链', '职能支持'], {
      dimensionName: '关于你',
    }),
    multiple(
      '未来半年，你最想提升哪些能力？',
      [
        '项目管理',
        '数据分析',
        '人工智能办公应用',
        '跨部门沟通与协作，包括会议主持、冲突处理和向上汇报',
        '团队管理',
        '外语',
      ],
      { min: 2, max: 3, isRemark: 1, dimensionName: '学习需求' },
    ),
    single(
      '下面哪种学习形式最适合你？<p><img src="/files/books-1.jpg"></p>',
      ['十分钟微课', '直播课', '线下工作坊', '自己看书'],
      { required: 0 },
    ),
    matrix(
      '请评价过去一年的学习资源',
      ['课程内容贴近工作', '讲师水平', '平台使用是否顺手', '学习时间安排'],
      { dimensionName: '使用体验' },
    ),
    text('如果只能开一门新课，你希望是什么？', { required: 0 }),
  ],
  canteen: [
    single('你每周在食堂用餐几次？', ['每天', '三到四次', '一到两次', '几乎不去']),
    multiple('选择食堂时，你最看重什么？', ['口味', '价格', '营养搭配', '排队时间', '就餐环境'], {
      max: 3,
    }),
    matrix('请为食堂的这些方面打分', ['菜品口味', '卫生状况', '服务态度']),
    single('你希望增加夜宵窗口吗？', ['希望', '无所谓', '不希望'], { isRemark: 1 }),
    text('还有什么想对食堂说的？', { required: 0 }),
  ],
  evaluation: [
    single('讲师对内容的掌握程度如何？', SCALE),
    matrix('请评价这位讲师的授课', ['讲解清楚', '案例实用', '互动充分']),
    text('最想对这位讲师说的一句话', { required: 0 }),
  ],
  short: [
    single('总体来说，你满意吗？', SCALE),
    multiple('哪些方面最需要改进？', ['沟通', '流程', '工具', '环境'], { required: 0 }),
    text('你的建议', { required: 0 }),
  ],
  /** Options without a text are the scale of the training classes. */
  survey: [
    single('你对本次班级的整体安排', ['', '', '', '', '']),
    single('你对教学场地', ['', '', '', '', '']),
    multiple('哪些内容对你帮助最大？', ['课程设计', '控场技巧', '试讲点评', '小组研讨']),
    text('对下一期的建议', { required: 0 }),
  ],
} satisfies Record<string, Draft[]>

/**
 * Works because `satisfies` checks the papers yet keeps their keys; a plain type annotation would
 * widen this to any string.
 */
export type PaperName = keyof typeof papers

/**
 * The third question of "survey-1" becomes "survey-1-3". Only the outer object is new: options and
 * rows are shared by all calls, so a caller has to copy them before changing anything.
 */
export const questionsOf = (researchId: string, paper: PaperName): Question[] =>
  papers[paper].map((question, place) => ({ ...question, id: `${researchId}-${place + 1}` }))
