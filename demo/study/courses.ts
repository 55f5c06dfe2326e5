/*
 * Builds the full course records from the short ones in the catalogue. Each course gets default
 * values worked out from its place, then whatever the table of special courses says about its
 * number, and last its chapters, made from drafts that have no ids yet. This happens once, when
 * the module loads, and other modules share the resulting array. Page addresses keep their
 * placeholders here, because the origin is known only when somebody asks.
 */
import * as catalogue from '../company/catalogue'
import { fromDesktopPage } from '../company/pasted'
import { eastBranch, group } from '../company/members'

/**
 * The id belongs to one section of one course, while a resourceId may occur in several: courses 2
 * and 10 both use "lesson-hd.mp4". Anything that has to lead back to a single course must go by
 * id.
 */
export interface Section {
  id: string
  resourceId: string
  name: string
  sectionType: number
  /**
   * 1 or 0. Registration offers an unfinished required section before it falls back to the first
   * section of all.
   */
  required: number
  /** Of a web page. A package has none: its entries do. */
  url?: string
}

export interface Chapter {
  id: string
  name: string
  learnSequence: number
  courseChapterSections: Section[]
}

export interface Course {
  id: string
  name: string
  description: string
  coverPath?: string
  /**
   * 2 for the courses here that have several chapters, 1 for the rest.
   */
  addType: number
  learnSequence: number
  courseHour: number
  credit: number
  avgScore: number
  source: number
  publishClient: number
  /**
   * In milliseconds since 1970, UTC.
   */
  shelveTime: number
  releaseOrg?: { name: string }
  topicIds: string[]
  courseChapters: Chapter[]
  courseAttachments: { id: string; name: string }[]
}

/** A section before it gets its id. */
type Draft = Omit<Section, 'id'>

/**
 * Takes the section type first, so that each kind gets its own short maker below. The own values
 * are spread last and can therefore override required: 1, as elective does, or add a url.
 */
const draft =
  (sectionType: number) =>
  (name: string, resourceId: string, own: Partial<Draft> = {}): Draft => ({
    name,
    resourceId,
    sectionType,
    required: 1,
    ...own,
  })

const document = draft(1)
const picture = draft(2)
const page = draft(3)
const h5 = draft(4)
const sound = draft(5)
const video = draft(6)
const book = draft(7)
const exam = draft(9)
const elective = { required: 0 }

/** "{origin}" is where the demo itself is reached, "{foreign}" the same machine by another name. */
const lessonPage = (place = '{origin}') => `${place}/demo/lesson`
/**
 * Filling in the origin leaves "{token}" untouched, so it goes out as written. The lesson page
 * reads the real value from its query to greet the member.
 */
const withToken = '?token={token}'

/**
 * Ids come from positions counted from 1: the first section in the second chapter of course-3 is
 * "course-3-section-2-1". Moving a draft therefore changes ids, and whatever is kept under the old
 * ones no longer fits. A draft without a third element gets learnSequence 0.
 */
const chapters = (courseId: string, drafts: [string, Draft[], 1?][]): Chapter[] =>
  drafts.map(([name, sections, learnSequence = 0], place) => ({
    id: `${courseId}-chapter-${place + 1}`,
    name,
    learnSequence,
    courseChapterSections: sections.map((section, at) => ({
      ...section,
      id: `${courseId}-section-${place + 1}-${at + 1}`,
    })),
  }))

const handbook = { id: 'handbook.pdf', name: '新员工手册（2026 版）.pdf' }

/** What differs from an ordinary course, by the number in the catalogue. */
const special: Record<number, Partial<Course> & { drafts?: [string, Draft[], 1?][] }> = {
  1: {
    addType: 2,
    learnSequence: 1,
    description:
      '<p>欢迎加入青澜！这门课带你认识公司的历史、安全要求和学习平台。</p><p>请按顺序学习：看完视频和手册，再参加课后测验。</p><p>学完后你会拿到入职第一枚徽章。</p>',
    courseAttachments: [handbook, { id: 'podcast.mp3', name: '企业之歌.mp3' }],
    drafts: [
      [
        '第一章　认识青澜',
        [
          video('欢迎来到青澜', '1_lesson-hd.mp4'),
          sound('创始人说：我们为什么出发', 'podcast.mp3', elective),
        ],
        1,
      ],
      ['第二章　安心工作', [document('新员工手册', 'handbook.pdf')], 1],
      ['第三章　课后测验', [exam('入职知识测验', 'exam-course')], 1],
    ],
  },
  2: {
    drafts: [
      [
        '项目管理实战',
        [
          video('从一张白纸开始计划', 'lesson-hd.mp4'),
          document('项目周报模板', '2_handbook.pdf', elective),
        ],
      ],
    ],
  },
  3: {
    addType: 2,
    drafts: [
      [
        '第一部分　倾听',
        [sound('倾听的三个层次', '3_podcast.mp3'), document('练习清单', '3_handbook.pdf')],
      ],
      [
        '第二部分　表达（按顺序学习）',
        [
          document('金字塔结构', '3a_handbook.pdf'),
          document('一分钟电梯汇报', '3b_handbook.pdf'),
          video('示范：向上汇报', '3_lesson-sd.mp4'),
        ],
        1,
      ],
    ],
  },
  4: { publishClient: 1 },
  5: {
    source: 10,
    drafts: [['网页课', [page('安全警示录', 'page-5', { url: lessonPage() + withToken })]]],
  },
  6: {
    source: 10,
    drafts: [
      ['网页课', [page('管理者的一天', 'page-6', { url: lessonPage('{foreign}') + withToken })]],
    ],
  },
  7: { drafts: [['交互课件', [h5('客户投诉处理七步法', 'package-7')]]] },
  8: {
    drafts: [
      [
        '每一种学习内容',
        [
          document('提示词手册', '8_handbook.pdf'),
          picture('办公助手界面一览', 'photo.jpg'),
          page('在线练习场', 'page-8', { url: lessonPage() }),
          h5('互动小游戏', 'h5-8', { url: `${lessonPage()}?game=1` }),
          sound('播客：和机器人共事', '8_podcast.mp3'),
          video('十分钟上手', '8_lesson-hd.mp4'),
          book('电子书：人工智能简史', '8b_handbook.pdf'),
          draft(8)('提交你的第一个提示词', 'task-1'),
          exam('随堂测验', 'exam-course'),
          draft(10)('延伸课程：高效沟通的五个习惯', 'course-3'),
          draft(11)('线下工作坊', 'face-1', elective),
          draft(12)('课程调研', 'survey-1'),
          draft(13)('讲师评估', 'survey-3', elective),
          draft(14)('直播答疑：大模型如何改变工作', 'live-2', elective),
          draft(15)('微课：三个小技巧', '8c_lesson-sd.mp4', elective),
        ],
      ],
    ],
  },
  9: {
    description:
      '<h3>为什么要读懂报表</h3><p>资产负债表、利润表和现金流量表，是企业的三张体检单。</p><p><img src="/files/photo.jpg"></p><p>这门课还在制作中，敬请期待。</p>',
    topicIds: ['topic-4', 'topic-1', 'topic-12'],
    drafts: [],
  },
  10: {
    drafts: [['精益生产', [video('安全生产基础（与项目管理课共用）', 'lesson-hd.mp4')]]],
  },
  11: { description: fromDesktopPage },
  24: {
    addType: 2,
    drafts: Array.from({ length: 20 }, (_, chapter): [string, Draft[]] => [
      `第 ${chapter + 1} 单元`,
      Array.from({ length: 15 }, (__, at) => {
        // Numbers run on across the units, which keeps all 300 resource ids distinct. In the
        // second unit (chapter 1) the third item (at 2) gives 15 + 2 + 1 = 18, so "24-18". As 2 %
        // 3 is not 0 it is a document; every third item, beginning with the first, is a video.
        const place = `24-${chapter * 15 + at + 1}`
        return at % 3
          ? document(`复盘案例 ${chapter * 15 + at + 1}`, `${place}_handbook.pdf`)
          : video(`引导示范 ${chapter * 15 + at + 1}`, `${place}_lesson-sd.mp4`)
      }),
    ]),
  },
}

/**
 * The course number in front keeps these resource ids apart from those of other ordinary courses.
 */
const ordinary = (number: number): [string, Draft[]][] => [
  [
    '课程内容',
    [
      video('课程讲解', `${number}_lesson-sd.mp4`),
      document('课程讲义', `${number}_handbook.pdf`),
      sound('课后回顾', `${number}_podcast.mp3`, elective),
    ],
  ],
]

const DAY = 86_400_000

/**
 * The remainders vary the values without chance, so each start gives the same courses. Place 6,
 * the seventh course, gets 6 hours, credit 1, score 0 and topic-7, and is shelved 54 days before 5
 * January 2026.
 */
export const courses: Course[] = catalogue.courses.map(({ id, name, coverPath }, place) => {
  // The ordinary drafts step in only where none are given. The empty list of course 9 counts as
  // given and leaves it without chapters. Taking drafts out here also keeps them from being spread
  // into the course.
  const { drafts = ordinary(place + 1), ...own } = special[place + 1] ?? {}
  return {
    id,
    name,
    coverPath,
    description: `<p>${name}：由内部讲师录制，结合青澜的真实案例。</p>`,
    addType: 1,
    learnSequence: 0,
    courseHour: [3, 6, 0, 4, 2][place % 5]!,
    credit: [2, 3, 1, 0][place % 4]!,
    avgScore: [85, 90, 0, 78, 93, 66, 0][place % 7]!,
    source: 0,
    publishClient: 0,
    shelveTime: Date.UTC(2026, 0, 5) - place * 9 * DAY,
    releaseOrg: { name: (place % 5 === 2 ? eastBranch : group).name },
    topicIds: [`topic-${(place % 12) + 1}`],
    courseAttachments: [],
    ...own,
    courseChapters: chapters(id, drafts),
  }
})
