/*
 * Builds all subjects once at load from titles, usual values, overrides and short chapter drafts.
 * A subject's number is its place in titles counted from 1, and the overrides in special hang on
 * that number, so reordering the titles hands them to other subjects. The finished list is shared
 * by all requests and holds nothing about single members. stylesOf later turns a subject's regions
 * into the text that registering sends along.
 */
import type { Chapter, Section } from './courses'
import { levels } from './levelMap'
import { titles } from './subjectTitles'

export interface Subject {
  id: string
  name: string
  coverPath: string
  description: string
  publishClient: number
  /** 1: an ordinary one. 2: a level map. 3: an activity of another system. */
  subjectType: number
  /** Of an external one. */
  url?: string
  /** Nobody may register for it. */
  isRefused?: boolean
  learnSequence: number
  courseHour: number
  credit: number
  avgScore: number
  versionId: string
  topicIds: string[]
  /**
   * Codes of the page's parts, in the order in which stylesOf lists them.
   */
  regions: string[]
  photos: { path: string; name: string; createTime: number; attachmentId: string }[]
  courseAttachments: { id: string; name: string }[]
  /**
   * courseStatus judges from the required sections in here whether a member has completed the
   * subject.
   */
  chapters: Chapter[]
}

/**
 * The optional last part replaces what chapters fills in, such as required, or adds a url.
 */
type Item = [sectionType: number, name: string, resourceId: string, own?: Partial<Section>]

/**
 * Ids come from places counted from 1: the second item in the first chapter of subject-9 is
 * "subject-9-item-1-2". Standings are kept by resourceId instead, so two items of one subject with
 * the same resource would share their progress.
 */
const chapters = (subjectId: string, drafts: [string, Item[]][]): Chapter[] =>
  drafts.map(([name, items], place) => ({
    id: `${subjectId}-chapter-${place + 1}`,
    name,
    learnSequence: 0,
    courseChapterSections: items.map(([sectionType, title, resourceId, own], at) => ({
      id: `${subjectId}-item-${place + 1}-${at + 1}`,
      name: title,
      resourceId,
      sectionType,
      required: 1,
      ...own,
    })),
  }))

/**
 * courseStatus passes over items whose required is 0, so a subject can be completed without them.
 */
const elective = { required: 0 }

/**
 * One item for each section type from 1 to 15, with distinct resource ids so that each has its own
 * standing. The "{origin}" in a url is filled in when the chapters are sent.
 */
const everything: [string, Item[]][] = [
  [
    '第一阶段　站稳',
    [
      [10, '结构化思维与表达', 'course-13'],
      [1, '新任经理行动手册', 's1_handbook.pdf'],
      [9, '管理基础测验', 'exam-course'],
    ],
  ],
  [
    '第二阶段　带队',
    [
      [6, '第一次团队会议', 's1_lesson-sd.mp4'],
      [5, '播客：把话说明白', 's1_podcast.mp3', elective],
      [2, '授权矩阵一图读懂', 'photo.jpg'],
      [3, '管理风格自测', 'page-s1', { url: '{origin}/demo/lesson' }],
      [4, '情境模拟', 'h5-s1', { url: '{origin}/demo/lesson?game=1' }],
      [7, '电子书：一分钟经理人', 's1b_handbook.pdf', elective],
      [15, '微课：反馈三步法', 's1c_lesson-sd.mp4', elective],
    ],
  ],
  [
    '第三阶段　成事',
    [
      [8, '作业：我的九十天计划', 'task-1'],
      [11, '线下工作坊', 'face-1', elective],
      [12, '学习需求调研', 'survey-1'],
      [13, '训练营评估', 'survey-3', elective],
      [14, '直播答疑', 'live-3', elective],
    ],
  ],
]

/**
 * The remainder keeps course numbers between 10 and 23. Number 14 gives course-10 and, from 19 %
 * 14 = 5, course-15; an offset of 5 never lets the two coincide.
 */
const usual = (number: number): [string, Item[]][] => [
  [
    '专题内容',
    [
      [10, '核心课程', `course-${(number % 14) + 10}`],
      [10, '延伸课程', `course-${((number + 5) % 14) + 10}`, elective],
      [1, '学习手册', `s${number}_handbook.pdf`],
    ],
  ],
]

/**
 * Taken one day apart, in the order of the names; UTC keeps the times the same in whatever zone
 * the server runs.
 */
const photos = ['team-1.jpg', 'talk-2.jpg', 'mountain-2.jpg', 'diploma-1.jpg'].map(
  (name, place) => ({
    path: `files/${name}`,
    name: `开营仪式 ${place + 1}`,
    createTime: Date.UTC(2026, 0, 5 + place),
    attachmentId: name,
  }),
)

const allRegions = [
  'content',
  'announcement',
  'photo',
  'discuss',
  'download',
  'related-subject',
  'list',
]

/**
 * Keyed by the subject's number, not its id. What stands here wins over the usual values, and an
 * entry without drafts gets the usual chapters.
 */
const special: Record<number, Partial<Subject> & { drafts?: [string, Item[]][] }> = {
  1: {
    learnSequence: 1,
    regions: allRegions,
    photos,
    courseAttachments: [
      { id: 'handbook.pdf', name: '训练营手册.pdf' },
      { id: 'podcast.mp3', name: '开营歌.mp3' },
      { id: 'plan.docx', name: '九十天计划模板.docx' },
    ],
    drafts: everything,
  },
  // The learner hasn't begun these two, nor finished any of their courses.
  2: { drafts: usual(14) },
  3: { publishClient: 1, topicIds: ['topic-1'], drafts: usual(14) },
  4: { subjectType: 2, learnSequence: 1, drafts: levels },
  5: { subjectType: 3, url: 'https://reading.example.com/products' },
  6: { isRefused: true },
  7: {
    drafts: [
      [
        '启航第一周',
        [
          [7, '电子书：新人启航手册', 's7b_handbook.pdf'],
          [9, '入职知识测验', 'exam-course'],
          [10, '新员工入职第一课', 'course-1', elective],
        ],
      ],
    ],
  },
  // Nothing to say but its name.
  9: { avgScore: 0, courseHour: 0, credit: 0, description: '<p><br></p>' },
  10: { regions: [], topicIds: [] },
}

const abouts = [
  '由浅入深的学习路线，学完可获得结业证书。',
  '<b>每周两小时</b>，跟着业务高手从真实案例里学方法，并在自己的岗位上练起来。',
  '为想更进一步的你准备：课程、手册和测验一应俱全。',
  '和同事一起学，完成任务赢取徽章。',
]

export const subjects: Subject[] = titles.map(({ id, name, coverPath }, place) => {
  // drafts is split off so that it doesn't end up in the subject itself. A number without an entry
  // falls back to the usual chapters for that number.
  const { drafts = usual(place + 1), ...own } = special[place + 1] ?? {}
  // The order of the spread matters: own replaces the values above it. At place 3 the values are
  // 12 + 3 * 2 = 18 hours, a score of 78 and topic-4.
  return {
    id,
    name,
    coverPath,
    description: `<p>${abouts[place % 4]}</p>`,
    publishClient: 0,
    subjectType: 1,
    learnSequence: 0,
    courseHour: 12 + (place % 8) * 2,
    credit: 5,
    avgScore: [92, 86, 0, 78][place % 4]!,
    versionId: `${id}-v1`,
    topicIds: [`topic-${(place % 12) + 1}`],
    regions: ['content', 'discuss', 'related-subject'],
    photos: [],
    courseAttachments: [],
    ...own,
    chapters: chapters(id, drafts),
  }
})

/**
 * Needs an entry for every code that a subject's regions use: stylesOf takes each entry apart at
 * once and would throw on an absent one.
 */
const regionNames: Record<string, [string, string]> = {
  content: ['专题内容', 'Contents'],
  announcement: ['开营公告', 'Announcement'],
  photo: ['精彩瞬间', 'Gallery'],
  discuss: ['讨论区', 'Discussion'],
  download: ['专题资料', 'Downloads'],
  'related-subject': ['相关专题', 'Related subjects'],
  list: ['学习排行', 'Ranking'],
}

/** How the organisation laid out the subject's page; an empty text where it did not. */
export function stylesOf({ regions }: Subject): string {
  if (!regions.length) return ''
  const modules = regions.map((code) => {
    const [name, enName] = regionNames[code]!
    const text = code === 'announcement' ? { content: '1 月 5 日上午 9 点开营，请提前签到。' } : {}
    return { regionModule: { code, display: 1, name, enName, ...text } }
  })
  // Already text here, so it travels as a string inside the answer and the page has to parse it
  // again.
  return JSON.stringify({ regions: modules })
}
