/*
 * Builds the works handed in to the competitions and the jury's assignments to judge them.
 * createWorks needs the finished competitions, because each row of ENTRIES gets one entry per
 * stage that has begun, with result and total depending on whether that stage is over. Files,
 * types, authors and figures follow from the row's position, so the data comes out alike for the
 * same competitions. A last pass changes the review of two works, and createJury refers to works
 * by id.
 */
import { type Scene, cover } from '../company/pictures'
import type { Competition, Stage } from './competitions'

/** An entry in one stage. */
export interface Entry {
  id: string
  stageId: string
  /** 0 waits, 1 approved, 2 rejected. */
  review: 0 | 1 | 2
  note: string | null
  /**
   * One day after the stage starts, plus an hour for each place in ENTRIES, so later rows were
   * handed in later.
   */
  createTime: number
  /** 0 taking part, 1 advanced, 2 not advanced. */
  result: 0 | 1 | 2
  /**
   * Hundredths, null until the stage is over. On the 100-point scale the first row gets 8050, or
   * 80.5 points; on the 10-point scale 805, or 8.05.
   */
  totalScore: number | null
  /** Hundredths by member. */
  marks: Map<string, number>
}

export interface Works {
  id: string
  name: string
  coverPath: string
  memberId: string
  competitionId: string
  /**
   * Null where the competition offers no types.
   */
  typeId: string | null
  fileType: number | null
  fileId: string | null
  description: string | null
  isRecommended: boolean
  viewed: number
  viewers: Set<string>
  praised: number
  praisers: Set<string>
  /** In the order of the stages. */
  entries: Entry[]
  prizeId: string | null
}

/**
 * Ties one juror to one works. The score and the answers are written together when a sheet is
 * submitted.
 */
export interface Assignment {
  id: string
  memberId: string
  worksId: string
  /** Hundredths; nothing until the juror has marked the entry. */
  score: number | null
  /** By question, where the jury fills a sheet. */
  answers: { questionId: string; answer: string; subs: string[] }[]
  /**
   * Null until the juror opens the sheet for the first time.
   */
  recordId: string | null
}

const DAY = 24 * 3_600_000

/** Name, competition, scene, and the author where it isn't the next colleague. */
const ENTRIES: [name: string, competition: number, scene: Scene, author?: number][] = [
  ['#1 产线交接班三分钟看板', 1, 'checklist', 1],
  ['给叉车装上“眼睛”：盲区预警改造', 1, 'shield'],
  ['一张图看懂上锁挂牌', 1, 'padlock'],
  ['#1 仓库通道划线的学问', 1, 'blocks'],
  ['夜班疲劳提醒小程序', 1, 'clock'],
  ['让隐患“说话”的二维码', 1, 'research'],
  ['应急疏散，从楼梯口的一盏灯开始：老厂房低成本照明改造全过程记录', 1, 'bulb'],
  ['班前五分钟，我们这样讲', 1, 'talk'],
  ['化学品柜的颜色管理', 1, 'blocks'],
  ['手套选对了，工伤少一半', 1, 'shield'],
  ['设备点检语音助手', 1, 'gears'],
  ['高处作业双钩检查法', 1, 'mountain'],
  ['消防通道随手拍积分制', 1, 'coins'],
  ['新员工安全闯关地图', 1, 'target'],
  ['良率提升50%&a类缺陷归零', 3, 'chart', 1],
  ['三分钟学会数据透视表', 3, 'laptop'],
  ['客户投诉的五个台阶', 3, 'talk'],
  ['会议纪要不再难', 3, 'checklist'],
  ['从一颗螺丝看公差', 3, 'gears'],
  ['报销一次过', 3, 'coins'],
  ['50%&a 方案对比的讲法', 3, 'chart'],
  ['新人第一周', 3, 'rocket'],
  ['清晨六点的检修班', 5, 'gears', 1],
  ['焊花', 5, 'bulb'],
  ['老师傅的工具箱', 5, 'blocks'],
  ['说课：一次成功的异议处理', 6, 'microphone'],
  ['说课：给新经理的第一堂反馈课', 6, 'team'],
  ['说课：精益不是口号', 6, 'target', 1],
  ['一页纸复盘：双十一大促', 10, 'parcels'],
  ['一页纸复盘：系统切换的十二小时', 10, 'clock', 1],
]

/** Codes and files: a document, a sound, a film, a picture, and works without any. */
const FILES: [type: number | null, id: string | null][] = [
  [0, 'handbook.pdf'],
  [3, 'lesson-sd.mp4'],
  [2, 'podcast.mp3'],
  [1, 'photo.jpg'],
  [null, null],
]

const DESCRIPTION =
  '<p>交接班时，上一班的异常总是说了又漏。我们把设备、质量、人员三件事做成一张看板，三分钟讲完，当场签字。</p><p>试用两个月，漏报从每周七起降到一起。</p>'

export function createWorks(competitions: Competition[]): Works[] {
  return ENTRIES.map(([name, number, scene, author], place) => {
    // Every number in ENTRIES must have a competition match-N, or the next line fails on
    // undefined.
    const competition = competitions.find(({ id }) => id === `match-${number}`)!
    // Stages still to come get no entry. In match-1 the first stage is over and the second is
    // running, so its works have two entries: one advanced with a total, one still taking part
    // without.
    const stages = competition.competitionProcesses.filter(({ status }) => status !== 1)
    // Ids come from the position in ENTRIES. A row inserted further up shifts them, and with them
    // the works meant by reviewed and JURY and the offset 14 used for prizes.
    const id = `works-${place + 1}`
    const [fileType, fileId] = FILES[place % FILES.length]!
    const typed = competition.competitionTypes
    const entry = (stage: Stage, at: number): Entry => ({
      id: `${id}-entry-${at + 1}`,
      stageId: stage.id,
      review: 1,
      note: null,
      createTime: stage.startTime + DAY + place * 3_600_000,
      result: stage.isFinish && !stage.isLast ? 1 : 0,
      totalScore: stage.isFinish ? (stage.jurySys ? 8050 + place * 35 : 805 + place * 4) : null,
      marks: new Map(place % 3 ? [['member-24', stage.jurySys ? 8500 : 850]] : []),
    })
    // Authors not named in ENTRIES run from member-5 to member-22. The first row of match-3 is at
    // place 14, so its first three works take its three prizes; index 9 lies beyond every prize
    // list and gives null. The check on typed.length avoids a remainder by zero, as in match-10.
    return {
      id,
      name,
      coverPath: cover(scene, place % 2 ? 1 : 2),
      memberId: `member-${author ?? 5 + (place % 18)}`,
      competitionId: competition.id,
      typeId: typed.length ? typed[place % typed.length]!.id : null,
      fileType,
      fileId,
      description: place % 4 === 3 ? null : DESCRIPTION,
      isRecommended: place % 2 === 0,
      viewed: 620 - place * 17,
      viewers: new Set<string>(),
      praised: (place * 13) % 71,
      praisers: new Set<string>(),
      entries: stages.map(entry),
      prizeId: competition.competitionPrizes[number === 3 ? place - 14 : 9]?.id ?? null,
    }
  }).map(reviewed)
}

/** Not everything that was handed in has been accepted. */
function reviewed(works: Works): Works {
  // The last entry belongs to the latest stage that has begun, so only the current round is
  // affected and earlier approvals stay.
  const last = works.entries.at(-1)!
  if (works.id === 'works-28') last.review = 0
  if (works.id === 'works-30')
    Object.assign(last, { review: 2, note: '复盘中出现了客户名称，请脱敏后重新提交。' })
  return works
}

/**
 * A score of 0 is a given mark, while null is still to be judged. These scores go to member-1
 * only; member-4 starts with null everywhere. Neither is the author of any works listed here.
 */
const JURY: [worksId: string, score: number | null][] = [
  ['works-2', null],
  ['works-3', 0],
  ['works-4', 8600],
  ['works-26', null],
  ['works-27', null],
  ['works-29', null],
]

/** The learner and Emma judge the same works, each by their own marks. */
export const createJury = (): Assignment[] =>
  ['member-1', 'member-4'].flatMap((memberId) =>
    JURY.map(([worksId, score], place) => ({
      id: `jury-${memberId}-${place + 1}`,
      memberId,
      worksId,
      score: memberId === 'member-1' ? score : null,
      answers: [],
      recordId: null,
    })),
  )
