import { type Scene, cover } from '../company/pictures'

/** 1 to come, 2 running, 3 over. */
type Status = 1 | 2 | 3

export interface Stage {
  id: string
  name: string
  status: Status
  startTime: number
  worksCommitBegin: number | null
  worksCommitEnd: number | null
  resultPublish: number | null
  isLast: 0 | 1
  isFinish: 0 | 1
  /** 1: up to 100 points, 0: up to 10. */
  jurySys: 0 | 1
  scoreLimit: 0 | 1
  requireAudience: 0 | 1
  /** The jury fills this sheet instead of giving a number. */
  scoreTableId: string | null
}

export interface Prize {
  id: string
  name: string
  number: number
  picturePath: string
  description: string | null
}

export interface Competition {
  id: string
  name: string
  coverPath: string
  backgroundPath: string
  holdName: string
  currentStatus: Status
  /** Those who took part before the demo began, and those who looked. */
  joined: number
  viewed: number
  competitionBegin: number
  competitionEnd: number
  requireRegist: 0 | 1
  registBegin: number | null
  registEnd: number | null
  uploadWorksLimit: 0 | 1
  isFinish: 0 | 1
  content: string | null
  competitionTypes: { id: string; name: string }[]
  competitionCourses: { id: string; name: string; businessId: string; businessType: number }[]
  competitionProcesses: Stage[]
  competitionPrizes: Prize[]
  topics: string[]
  /** Members of other departments may not see it. */
  isClosed: boolean
}

const DAY = 24 * 3_600_000

type Days = [from: number, to: number]

const PRIZES: [name: string, number: number, scene: Scene, description: string | null][] = [
  ['特等奖', 1, 'trophy', '海外标杆企业研学名额一个，含往返交通与食宿。'],
  ['一等奖', 2, 'diploma', '荣誉证书与价值 2000 元的学习基金。'],
  ['二等奖', 5, 'coins', '荣誉证书与 3000 积分。'],
  ['三等奖', 10, 'books', null],
  ['最受观众喜爱作品奖', 3, 'plant', '由观众评分产生，奖品为绿植盲盒与 1000 积分。'],
]

const prizes = (id: string, number: number): Prize[] =>
  PRIZES.slice(0, number).map(([name, count, scene, description], place) => ({
    id: `${id}-prize-${place + 1}`,
    name,
    number: count,
    picturePath: cover(scene),
    description,
  }))

const types = (id: string, names: string[]) =>
  names.map((name, place) => ({ id: `${id}-type-${place + 1}`, name }))

const CONTENT =
  '<p>好办法都在现场。我们邀请每一位同事，把自己用过、验证过的改进写成作品，让更多班组受益。</p><p><b>作品要求</b></p><ul><li>来自真实工作，说清问题、做法与效果；</li><li>视频不超过五分钟，文档不超过二十页；</li><li>涉及客户与同事的信息请先脱敏。</li></ul><p>评审由专业评委打分与观众评分共同完成，<a href="#/newDetails/article-1">查看往届回顾</a>。</p>'

export function createCompetitions(): Competition[] {
  const now = new Date().setHours(9, 0, 0, 0)
  const at = (day: number) => now + day * DAY

  const stage = (
    id: string,
    place: number,
    name: string,
    [from, to]: Days,
    own: Partial<Stage>,
  ) => {
    const isOver = to < 0
    const span = to - from
    return {
      id: `${id}-stage-${place}`,
      name,
      status: isOver ? 3 : from > 0 ? 1 : 2,
      startTime: at(from),
      worksCommitBegin: at(from),
      worksCommitEnd: at(from + span / 2),
      resultPublish: at(to),
      isLast: 0,
      isFinish: isOver ? 1 : 0,
      jurySys: 1,
      scoreLimit: 1,
      requireAudience: 1,
      scoreTableId: null,
      ...own,
    } satisfies Stage as Stage
  }

  const competition = (
    number: number,
    name: string,
    scene: Scene,
    [from, to]: Days,
    own: Partial<Competition> = {},
  ): Competition => {
    const id = `match-${number}`
    return {
      id,
      name,
      coverPath: cover(scene),
      backgroundPath: cover(scene, 2),
      holdName: ['学习发展部', '智能制造基地', '品牌与传播中心'][number % 3]!,
      currentStatus: to < 0 ? 3 : from > 0 ? 1 : 2,
      joined: 190 - ((number * 37) % 170),
      viewed: 1480 - ((number * 131) % 1200),
      competitionBegin: at(from),
      competitionEnd: at(to),
      requireRegist: 1,
      registBegin: at(from - 10),
      registEnd: at(Math.min(from + 15, to)),
      uploadWorksLimit: 0,
      isFinish: to < 0 ? 1 : 0,
      content: CONTENT,
      competitionTypes: types(id, ['视频', '图文']),
      competitionCourses: [],
      competitionProcesses: [
        stage(id, 1, '作品征集', [from, (from + to) / 2], {}),
        stage(id, 2, '终评', [(from + to) / 2, to], { isLast: 1 }),
      ],
      competitionPrizes: prizes(id, 3),
      topics: [],
      isClosed: false,
      ...own,
    }
  }

  return [
    competition(1, '安全生产金点子大赛', 'shield', [-10, 20], {
      holdName: '学习发展部',
      registEnd: at(12),
      uploadWorksLimit: 1,
      topics: ['topic-6'],
      competitionTypes: types('match-1', ['工艺改进', '隐患排查', '安全文化']),
      competitionCourses: [
        {
          id: 'match-1-course',
          name: '怎样拍好一条改善短片',
          businessId: 'course-1',
          businessType: 1,
        },
      ],
      competitionProcesses: [
        stage('match-1', 1, '班组海选', [-10, -4], {}),
        stage('match-1', 2, '基地复赛', [-4, 8], {}),
        stage('match-1', 3, '集团决赛', [9, 20], { isLast: 1, worksCommitEnd: null }),
      ],
      competitionPrizes: prizes('match-1', 5),
    }),
    competition(2, '优秀项目案例评选', 'trophy', [6, 40], {
      registBegin: at(-3),
      topics: ['topic-1'],
    }),
    competition(3, '微课制作大赛', 'player', [-60, -20], { topics: ['topic-8'] }),
    competition(4, '数字化创意马拉松', 'laptop', [25, 55], { registBegin: at(10) }),
    competition(5, '随手拍：身边的工匠', 'gears', [-20, 15], {
      requireRegist: 0,
      registBegin: null,
      registEnd: null,
      // The last stage is over; the prizes are still being talked about.
      competitionProcesses: [
        stage('match-5', 1, '随手拍征集', [-20, -8], { jurySys: 0 }),
        stage('match-5', 2, '网络人气赛', [-8, -1], { jurySys: 0, isLast: 1 }),
      ],
    }),
    competition(6, '内训师授课风采赛', 'microphone', [-6, 25], {
      registEnd: at(9),
      competitionProcesses: [
        stage('match-6', 1, '说课初评', [-6, 10], {
          requireAudience: 0,
          scoreTableId: 'score-sheet-1',
        }),
        stage('match-6', 2, '现场授课', [11, 25], { isLast: 1 }),
      ],
    }),
    competition(7, '青年读书分享会', 'books', [-2, 30]),
    competition(8, '客户服务情景剧大赛', 'talk', [-3, 28]),
    competition(9, '财务数智化沙盘挑战', 'coins', [-5, 20], { isClosed: true }),
    competition(10, '一页纸复盘征集', 'checklist', [-8, 18], {
      content: null,
      competitionTypes: [],
      competitionProcesses: [
        stage('match-10', 1, '打分与展示', [-8, 18], { jurySys: 0, isLast: 1 }),
      ],
      competitionPrizes: [],
    }),
    competition(11, '绿色办公创意设计', 'plant', [-90, -50]),
    competition(12, '全员英语演讲比赛（华东、华南、西南三大赛区联合举办）', 'talk', [12, 60]),
    competition(13, '新员工破冰视频秀', 'rocket', [-120, -80]),
    competition(14, '流程优化擂台赛', 'target', [-150, -100]),
  ]
}
