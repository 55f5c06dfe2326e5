/*
 * Runs a quiz game in which members enter a level, answer five questions one at a time and earn
 * experience and points. Entering creates a play in the shared state, each answer or skip is
 * marked against it, and the answer that ends it settles the rewards and opens the next level.
 * Plays stand newest first, and both answering and reviewing rely on that order to find the
 * current one. The rankings are worked out afresh from experience or levels reached at each
 * request.
 */
import { changeBalance } from './engagement'
import { type MemberAsk, type Route, Refusal, member, paged } from './kernel/kernel'
import type { Member } from './company/members'
import { cover } from './company/pictures'
import { required } from './kernel/refusals'

interface Question {
  id: string
  type: 1 | 2 | 3
  content: string
  /**
   * An option is chosen by its place in this list, as "0" or "2", so the order must not change
   * while a play is open.
   */
  options: [value: string, isRight: boolean][]
}

/**
 * One run through a level. It stays in the list after it ends so that it can be reviewed.
 */
interface Play {
  id: string
  memberId: string
  gameId: string
  order: number
  type: number
  questions: Question[]
  /** Chosen names by question; nothing for one that was skipped. */
  answers: Map<string, string[]>
  /** When the open question was handed out. */
  since: number
  /**
   * Counts wrong, skipped and late answers alike.
   */
  errors: number
  /**
   * Set once, by finish. Its presence closes the play to further answers.
   */
  result?: { status: number; experience: number; integral: number }
}

/**
 * Sorts the options by their text, so the right one does not give itself away by standing last.
 */
const single = (content: string, right: string, ...wrong: string[]): Omit<Question, 'id'> => ({
  type: 1,
  content,
  options: [
    ...wrong.map((one): [string, boolean] => [one, false]),
    [right, true] as [string, boolean],
  ].toSorted(([one], [other]) => one.localeCompare(other, 'zh')),
})

/**
 * The value "1" stands first, so a member who holds the statement to be true sends the name "0".
 */
const truth = (content: string, isTrue: boolean): Omit<Question, 'id'> => ({
  type: 3,
  content,
  options: [
    ['1', isTrue],
    ['0', !isTrue],
  ],
})

/**
 * Ids follow the place in the list. Moving a question changes its id and also the levels in which
 * it comes up.
 */
const bank: Question[] = [
  single(
    '收到“系统升级，请点击链接重新登录”的陌生邮件，最稳妥的做法是？',
    '不点击，向信息安全部门核实',
    '先点开看看',
    '转发给同事提醒',
    '用手机打开链接',
  ),
  truth('工作电脑离开座位时应当锁屏。', true),
  {
    type: 2,
    content: '下列哪些属于公司的敏感信息？',
    options: [
      ['客户联系方式', true],
      ['未公开的报价', true],
      ['官网上的公司地址', false],
      ['员工身份证号', true],
    ],
  },
  single('灭火器压力表的指针指向哪种颜色表示压力正常？', '绿色', '红色', '黄色', '黑色'),
  single('“5W1H”中的 H 指的是？', 'How', 'Home', 'Help', 'Hour'),
  truth('发生火灾时可以乘坐电梯逃生。', false),
  single(
    '客户投诉时，第一步应当做什么？',
    '倾听并确认问题',
    '解释公司制度',
    '转给其他部门',
    '立即退款',
  ),
  {
    type: 2,
    content: '一次高效的会议需要哪些条件？',
    options: [
      ['明确的议题', true],
      ['会前发出的材料', true],
      ['尽可能多的参会人', false],
      ['会后的行动清单', true],
    ],
  },
  truth('同一个密码可以用于所有系统，方便记忆。', false),
  single('PDCA 循环的第三步是？', '检查', '计划', '执行', '处理'),
].map((question, place) => ({ ...(question as Question), id: `game-question-${place + 1}` }))

/**
 * The place in this list matters: games derives the number of levels and the special cases from
 * it.
 */
const NAMES: [name: string, cover: string][] = [
  ['信息安全闯关', cover('padlock')],
  ['消防安全常识', cover('shield')],
  ['新人入职大挑战', cover('team')],
  ['客户服务之星', cover('talk')],
  ['高效办公技巧', cover('laptop')],
  ['产品知识擂台', cover('parcels')],
  ['合规与廉洁', cover('contract')],
  ['企业文化知多少', ''],
  ['精益生产', cover('gears')],
  ['数据分析入门', cover('chart')],
  ['商务礼仪', ''],
  ['急救知识', cover('plant')],
]

/**
 * Each name gives two games, a practice one of type 0 and a challenge of type 1. The third name
 * has no levels at all, and ?? keeps that 0 where || would turn it into 8. The tenth has no
 * questions and the eleventh is disabled.
 */
const games = ([0, 1] as const).flatMap((type) =>
  NAMES.map(([name, coverPath], place) => ({
    id: `game-${type}-${place + 1}`,
    name: type ? name : `${name}·练习`,
    coverPath,
    type,
    levels: [12, 120, 0, 6][place] ?? 8,
    isDisabled: place === 10,
    hasQuestions: place !== 9,
  })),
)

export const LEVELS = [0, 100, 300, 700, 1500, 3000].map((exp, place) => ({
  exp,
  name: ['学习新芽', '求知学徒', '答题能手', '知识达人', '学识大师', '答题之王'][place]!,
  pic: '',
}))

/**
 * A member without an entry is missing from the total ranking until a first play is finished, even
 * one that earns 0.
 */
const START: Record<string, number> = {
  'member-1': 90,
  'member-3': 1640,
  'member-4': 760,
  'member-5': 120,
}

/** The challenge game. */
export const createState = () => ({
  experience: new Map<string, number>(Object.entries(START)),
  /** The next level by member and game. */
  reached: new Map<string, number>([
    ['member-1 game-1-1', 2],
    ['member-3 game-1-1', 6],
    ['member-4 game-1-1', 4],
  ]),
  plays: [] as Play[],
})

const SECONDS = 10
const LIVES = 3

const gameOf = (id = '') => {
  const found = games.find((one) => one.id === id)
  if (!found) throw new Refusal(39102, 'no such game')
  if (found.isDisabled) throw new Refusal(39103, 'disabled')
  return found
}

/**
 * Without chosen the options carry no marks, so a question handed out on entering does not reveal
 * its answer. Once answered, it is shown with the right and the chosen options marked.
 */
const shown = (question: Question, chosen?: string[]) => ({
  id: question.id,
  type: question.type,
  content: question.content,
  questionAttrCopys: question.options.map(([value, isRight], place) => {
    const name = String(place)
    const marks = chosen
      ? { isRight: isRight ? 1 : 0, isChoose: chosen.includes(name) ? 1 : 0 }
      : {}
    return { id: `${question.id}-${name}`, name, value, ...marks }
  }),
})

/**
 * Every option must agree: all right ones chosen and no wrong one. For the bank's third question
 * "0,1,3" is right, while "0,1" and "0,1,2,3" are both wrong. An empty choice fails wherever there
 * is a right option.
 */
const isRight = ({ options }: Question, chosen: string[]) =>
  options.every(([, right], place) => right === chosen.includes(String(place)))

function enter({ query, member: who, state: { game }, now }: MemberAsk) {
  const { gameId, order, type } = required(query, 'gameId', 'order', 'type')
  const found = gameOf(gameId)
  const place = Number(order)
  if (type === '1' && place >= found.levels) throw new Refusal(39104, 'no such level')
  // The stored number is the next level, which is itself open. With 2 stored for game-1-1,
  // member-1 may enter 0, 1 and 2, but not 3.
  if (place > (game.reached.get(`${who.id} ${gameId}`) ?? 0)) throw new Refusal(39112, 'closed')
  if (!found.hasQuestions) throw new Refusal(39107, 'no questions')
  // Takes five neighbours from the bank, starting three further on with each level and wrapping at
  // the end. Level 3 starts at place 9 and takes 9, 0, 1, 2 and 3. The bank must hold at least
  // five questions, since a repeated id would keep the play from ever having all its answers.
  const questions = Array.from({ length: 5 }, (_, at) => bank[(place * 3 + at) % bank.length]!)
  const play: Play = {
    id: `play-${game.plays.length + 1}`,
    memberId: who.id,
    gameId: gameId!,
    order: place,
    type: Number(type),
    questions,
    answers: new Map(),
    since: now,
    errors: 0,
  }
  // Newest first: answer and review take the first match as the latest play.
  game.plays.unshift(play)
  return {
    recordId: play.id,
    gameSection: { answerTime: SECONDS, errorTimes: LIVES },
    questions: questions.map((one) => shown(one)),
  }
}

/**
 * Called from answer once the last answer is stored. Questions that were never reached count as
 * not right.
 */
function finish(ask: MemberAsk, play: Play) {
  const { game } = ask.state
  const rightCount = play.questions.filter((one) =>
    isRight(one, play.answers.get(one.id) ?? []),
  ).length
  const isPassed = play.type === 1 && play.errors < LIVES && rightCount >= 3
  const key = `${play.memberId} ${play.gameId}`
  // Must be compared before the stored level moves on below. With 2 stored, passing level 2 is a
  // first pass and stores 3, while passing level 1 again earns experience but no points.
  const isFirst = isPassed && play.order === (game.reached.get(key) ?? 0)
  // Four right answers earn 16 in a challenge and 8 in practice.
  const experience = rightCount * (play.type ? 4 : 2)
  const integral = isFirst ? 5 : 0
  game.experience.set(play.memberId, (game.experience.get(play.memberId) ?? 0) + experience)
  if (isFirst) game.reached.set(key, play.order + 1)
  if (integral) changeBalance(ask, { score: integral, ruleName: '答题闯关' })
  return (play.result = { status: isPassed ? 2 : 3, experience, integral })
}

/**
 * Serves both answering and skipping. The checks come before any change, so a refused request
 * leaves the play and its clock as they were.
 */
function answer(ask: MemberAsk, isSkipped: boolean) {
  const { body, member: who, state, now } = ask
  const { recordId, questionId } = required(body, 'recordId', 'questionId')
  const play = state.game.plays.find(({ id }) => id === recordId)
  if (!play) throw new Refusal(39111, 'no such play')
  if (play.memberId !== who.id) throw new Refusal(39108, 'not yours')
  // The first play found is the member's newest, so entering another level closes the one left
  // open before.
  if (play.result || state.game.plays.find(({ memberId }) => memberId === who.id) !== play)
    throw new Refusal(39109, 'over')
  const question = play.questions.find(({ id }) => id === questionId)
  if (!question) throw new Refusal(39106, 'no such question')
  // One answer for each question, or errors would be counted twice.
  if (play.answers.has(question.id)) throw new Refusal(39110, 'answered before')
  // A slow line gets a few seconds more.
  const isLate = now - play.since > (SECONDS + 5) * 1000
  const chosen = isSkipped || isLate ? [] : (body.answer ?? '').split(',')
  // Has to be stored before finish runs, which counts the right answers from this map.
  play.answers.set(question.id, chosen)
  // The clock for the next question starts with this answer.
  play.since = now
  if (!isRight(question, chosen)) play.errors++
  const isOver = play.answers.size === play.questions.length
  // A challenge stops at the third error, while practice goes on through all five questions.
  const ends = isOver || (play.type === 1 && play.errors >= LIVES)
  const result = ends ? finish(ask, play) : undefined
  return { question: shown(question, chosen), isEnd: ends ? 1 : 0, ...result }
}

/**
 * Shows the newest play of the game, finished or not. Questions still unanswered are left out, as
 * their marks would give the solution away.
 */
function review({ query, member: who, state: { game } }: MemberAsk) {
  const { gameId } = required(query, 'gameId')
  const play = game.plays.find((one) => one.memberId === who.id && one.gameId === gameId)
  if (!play) throw new Refusal(39111, 'no such play')
  return {
    recordId: play.id,
    questions: play.questions
      .filter(({ id }) => play.answers.has(id))
      .map((one) => shown(one, play.answers.get(one.id))),
    isEnd: play.result ? 1 : 0,
    ...play.result,
  }
}

const without = (who: Member) => ({
  fullName: who.fullName,
  headPortraitPath: who.headPortraitPath,
})

/**
 * With an id, ranks by the level reached in that game, otherwise by total experience.
 */
function ranking({ query, member: who, state: { account, game } }: MemberAsk) {
  const { id } = query
  const inScope = account.members.filter(
    ({ organization }) => query.type !== '2' || organization.id === who.organization.id,
  )
  // -1 stands for no entry, so members who never played drop out below while those with 0 stay.
  const amount = (one: Member) =>
    id ? (game.reached.get(`${one.id} ${id}`) ?? -1) : (game.experience.get(one.id) ?? -1)
  // The sort is stable: members with equal amounts keep their order in the member list and still
  // get different ranks.
  return inScope
    .filter((one) => amount(one) >= 0)
    .toSorted((one, other) => amount(other) - amount(one))
    .map((one, place) => ({
      memberId: one.id,
      rank: place + 1,
      ...without(one),
      experience: game.experience.get(one.id) ?? 0,
      currentSection: id ? amount(one) : null,
    }))
}

/**
 * Uses the same query as the full list, so the rank agrees with it. Null means that the member is
 * not in the ranking.
 */
const ownRank = (ask: MemberAsk) =>
  ranking(ask).find(({ memberId }) => memberId === ask.member.id) ?? null

const front = '/api/v1/exam/game/front'
const play = '/api/v1/exam/game-section/front'

export const routes: Route[] = [
  member('GET', `${front}/list`, ({ query }) =>
    paged(
      games
        .filter(({ type }) => String(type) === query.type)
        .map(({ id, name, coverPath }) => ({ id, name, coverPath })),
      query,
    ),
  ),
  member('GET', `${front}/section-list`, ({ query, member: who, state: { game } }) => {
    const { id, levels } = gameOf(query.gameId)
    // Levels below this number are passed: with 2 stored, 0 and 1 show as passed.
    const next = game.reached.get(`${who.id} ${id}`) ?? 0
    return Array.from({ length: levels }, (_, order) => ({
      id: `${id}-${order}`,
      order,
      isPassed: order < next ? 1 : 0,
      integral: 5,
    }))
  }),
  member('GET', `${front}/member-info`, ({ member: who, state: { game } }) => ({
    ...without(who),
    experience: game.experience.get(who.id) ?? 0,
    ruleList: LEVELS,
  })),
  member('GET', `${front}/rank-total`, (ask) => paged(ranking(ask), ask.query)),
  member('GET', `${front}/rank-section`, (ask) => paged(ranking(ask), ask.query)),
  member('GET', `${front}/rank-total-current-user`, ownRank),
  member('GET', `${front}/rank-section-current-user`, ownRank),
  member('GET', `${play}/enter`, enter),
  member('POST', `${play}/next-question`, (ask) => answer(ask, false)),
  member('POST', `${play}/skip-question`, (ask) => answer(ask, true)),
  member('GET', `${play}/review`, review),
]
