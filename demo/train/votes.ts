/*
 * Seeds the votes held in classes and serves them: members list and answer them, while publishers
 * and teachers write, change, end and delete them. `voteOf` finds a vote and checks that the
 * member belongs to its class; `owned` adds the right to manage it. `written` checks the input for
 * both `create` and `update`, and `paper` shapes a vote for display, with or without results.
 * Votes live in `state.train.votes`, and their status follows from the end time and the stored
 * answers.
 */
import { say } from '../english'
import { type MemberAsk, type Route, Fault, Refusal, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { personOf, traineeIds } from './people'
import { DAY, isTeacherOf, within } from './records'

interface Question {
  id: string
  content: string
  /** 1 single choice; otherwise so many options at most, 0 any number. */
  maxChoice: number
  /**
   * Just the texts. An option's key is its position in `KEYS`, the first being A, so reordering
   * options changes what stored answers mean.
   */
  options: string[]
}

export interface Vote {
  id: string
  classId: string
  title: string
  /** Who published it. */
  memberId: string
  endTime: number
  questions: Question[]
  /** By member and question: the keys of what they chose. */
  answers: Map<string, Record<string, string[]>>
}

const CODES = { answered: 30601, over: 70105, tooLate: 34010 }
const KEYS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ'

/**
 * Title in both languages, days until the end, then the questions: text in both languages,
 * `maxChoice` and the options. Negative days make a vote that is already over.
 */
const drafts: [string, string, number, [string, string, number, [string, string][]][]][] = [
  [
    '结业晚会形式',
    'The closing party',
    6,
    [
      [
        '晚会在哪里办？',
        'Where shall we meet?',
        1,
        [
          ['学院餐厅', 'The canteen'],
          ['江边露台', 'The terrace'],
          ['302 教室', 'Room 302'],
        ],
      ],
      [
        '想看哪些节目？',
        'What would you like to see?',
        2,
        [
          ['合唱', 'A choir'],
          ['小品', 'A sketch'],
          ['即兴演讲', 'Talks off the cuff'],
          ['抽奖', 'A raffle'],
        ],
      ],
    ],
  ],
  [
    '下周加课时间',
    'An extra lesson next week',
    4,
    [
      [
        '哪天晚上方便？',
        'Which evening suits you?',
        0,
        [
          ['周二', 'Tuesday'],
          ['周三', 'Wednesday'],
          ['周四', 'Thursday'],
        ],
      ],
    ],
  ],
  [
    '班级口号',
    'A motto for the class',
    -1,
    [
      [
        '选一句口号',
        'Choose a motto',
        1,
        [
          ['敢讲，会讲，讲好', 'Dare to speak, and speak well'],
          ['以教促学', 'Teach to learn'],
        ],
      ],
    ],
  ],
]

/** One waits for the learner, one is answered, one is over. */
const ofTrainee = (now: number): Vote[] =>
  drafts.map(([title, foreign, days, questions], place) => {
    const id = `vote-${place + 1}`
    const shown = questions.map(([content, meaning, maxChoice, options], number) => ({
      id: `${id}-${number + 1}`,
      content: say(content, meaning),
      maxChoice,
      options: options.map(([text, same]) => say(text, same)),
    }))
    // The first vote skips the first trainee and has 11 voters; the others start with that trainee
    // and have 21 and 30.
    const voters = traineeIds.slice(place === 0 ? 1 : 0, 12 + place * 9)
    // Squaring the index makes the results uneven: with three options the remainders run 0, 1, 1,
    // 0, 1, 1, so A and B get votes and C gets none.
    const answers = voters.map((memberId, index): [string, Record<string, string[]>] => [
      memberId,
      Object.fromEntries(
        shown.map((one) => [one.id, [KEYS[(index * index) % one.options.length]!]]),
      ),
    ])
    return {
      id,
      classId: 'class-2',
      title: say(title, foreign),
      memberId: 'member-4',
      endTime: now + days * DAY,
      questions: shown,
      answers: new Map(answers),
    }
  })

/** In the class where the learner teaches; the first has no answers yet, the last is a colleague's. */
const ofLecturer = (now: number): Vote[] =>
  Array.from({ length: 12 }, (_, place) => {
    // `ofTrainee` is called anew for each place, so votes made from the same draft share neither
    // questions nor the map of answers. The question ids keep their `vote-` prefix, which must
    // stay as it is because the copied answers are keyed by it.
    const one = ofTrainee(now)[place % drafts.length]!
    const id = `lesson-vote-${place + 1}`
    // Places 0 to 3 still run; place 4 ends exactly at `now` and counts as over, like those after
    // it.
    return {
      ...one,
      id,
      classId: 'class-6',
      memberId: place === 11 ? 'member-4' : 'member-1',
      endTime: now + (4 - place) * DAY,
      answers: place ? one.answers : new Map<string, Record<string, string[]>>(),
    }
  })

export const createVotes = (now: number): Vote[] => [...ofTrainee(now), ...ofLecturer(now)]

/**
 * Membership is checked against the vote's own class, not against one named in the request.
 */
function voteOf(ask: MemberAsk, id: string | undefined): Vote {
  const found = ask.state.train.votes.find((one) => one.id === id)
  if (!found) throw new Refusal(404, `no vote ${id}`, 404)
  within(ask, found.classId)
  return found
}

const statusOf = (
  { answers, endTime }: Vote,
  { member: who, now }: MemberAsk,
  isPublishers: boolean,
) => {
  // The end comes first, so a vote that the member answered also shows as over. Publishers see 3
  // while it runs, whether they voted or not.
  if (now >= endTime) return [4, '已结束'] as const
  if (isPublishers) return [3, '进行中'] as const
  return answers.has(who.id) ? ([3, '已投票'] as const) : ([1, '未投票'] as const)
}

const list = (isPublishers: boolean) => (ask: MemberAsk) => {
  const { classId } = required(ask.query, 'classId', 'page', 'pageSize')
  const items = ask.state.train.votes
    .filter((one) => one.classId === within(ask, classId))
    .map((one) => {
      const [status, statusName] = statusOf(one, ask, isPublishers)
      // Both lists hold the same votes; `isPublishers` changes just the status and its name.
      return {
        id: one.id,
        name: one.title,
        title: one.title,
        status,
        statusName,
        publishMember: { id: one.memberId, fullName: personOf(ask, one.memberId).fullName },
        joinNumber: one.answers.size,
        endTime: one.endTime,
        ismove: one.memberId === ask.member.id ? 1 : 0,
      }
    })
  return paged(items, ask.query)
}

function paper(ask: MemberAsk, one: Vote, hasFigures: boolean) {
  const own = one.answers.get(ask.member.id)
  const questions = one.questions.map(({ id, content, maxChoice, options }) => ({
    id,
    content,
    maxChoice,
    type: maxChoice === 1 ? 1 : 2,
    questionAttrs: options.map((value, place) => {
      const name = KEYS[place]!
      if (!hasFigures) return { name, value }
      // The share is of voters, not of choices, so with several choices the percentages can add up
      // to more than 100. With 11 voters, 4 for A and 7 for B give 36 and 64. Without any voters
      // the divisor becomes 1, which gives 0 instead of NaN.
      const selectCount = [...one.answers.values()].filter((each) =>
        each[id]?.includes(name),
      ).length
      const selectPercent = Math.round((selectCount / (one.answers.size || 1)) * 100)
      return { name, value, selectCount, selectPercent }
    }),
    answer: own?.[id]?.join() ?? null,
  }))
  const { id, title, endTime } = one
  return { id, title, endTime, participantsNum: one.answers.size, questions }
}

/** `answers`: JSON with the keys chosen for each question, by its id. */
function submit(ask: MemberAsk) {
  const { voteId, answers } = required(ask.body, 'voteId', 'answers')
  const one = voteOf(ask, voteId)
  if (ask.now > one.endTime) throw new Refusal(CODES.over)
  if (one.answers.has(ask.member.id)) throw new Refusal(CODES.answered)
  const given = JSON.parse(answers) as Record<string, string[]>
  // Goes by the questions of the vote, so one left out of the answers counts as empty and ends in
  // the fault.
  for (const { id, maxChoice, options } of one.questions) {
    const chosen = given[id] ?? []
    const isKnown = chosen.every((name) => KEYS.slice(0, options.length).includes(name))
    // A `maxChoice` of 0 is falsy and skips the upper limit. With 2, A and C pass, while A, B and
    // C are a fault.
    if (!chosen.length || !isKnown || (maxChoice && chosen.length > maxChoice))
      throw new Fault(`an answer that ${id} doesn't take`)
  }
  // Stored after all questions have passed, so a faulty answer leaves the member free to try
  // again.
  one.answers.set(ask.member.id, given)
  return {}
}

/**
 * Lets the publisher and the teachers of the class through. `voteOf` runs first, so a publisher
 * must also still belong to the class.
 */
function owned(ask: MemberAsk): Vote {
  const one = voteOf(ask, ask.params.id)
  if (one.memberId !== ask.member.id && !isTeacherOf(ask, one.classId)) throw new Refusal(403)
  return one
}

interface Written {
  content: string
  maxChoice: number
  questionAttrs: { value: string }[]
}

/** A title, an end to come, and whole questions. */
function written(ask: MemberAsk, id: string) {
  // Changes nothing itself: it throws or returns the fields for the caller to store. Question ids
  // are built from the given vote id and the position, starting at 1.
  const { name, endTime, questions } = required(ask.body, 'name', 'endTime', 'questions')
  if (name.length > 30) throw new Fault('a title of more than 30 characters')
  if (Number(endTime) <= ask.now) throw new Refusal(CODES.tooLate)
  const read = JSON.parse(questions) as Written[]
  const isWhole = read.every(
    ({ content, maxChoice, questionAttrs }) =>
      content &&
      content.length <= 30 &&
      [0, 1, 2, 3, 4].includes(maxChoice) &&
      questionAttrs.every(({ value }) => value && value.length <= 5000),
  )
  // `every` is true for an empty list, so a vote without questions needs its own check.
  if (!read.length || !isWhole) throw new Fault('a vote with gaps')
  return {
    title: name,
    endTime: Number(endTime),
    questions: read.map(({ content, maxChoice, questionAttrs }, place) => ({
      id: `${id}-${place + 1}`,
      content,
      maxChoice,
      options: questionAttrs.map(({ value }) => value),
    })),
  }
}

function create(ask: MemberAsk) {
  const classId = within(ask, required(ask.body, 'classId').classId)
  const id = `vote-${ask.now}`
  const answers = new Map<string, Record<string, string[]>>()
  // `written` runs while this object is being built, so bad input throws before the list changes.
  // New votes go to the front, and `list` keeps that order.
  ask.state.train.votes.unshift({
    id,
    classId,
    memberId: ask.member.id,
    answers,
    ...written(ask, id),
  })
  return { id }
}

function update(ask: MemberAsk) {
  const one = owned(ask)
  // Answers hold question ids and option keys, both derived from positions; new questions would
  // give those already stored another meaning.
  if (one.answers.size) throw new Fault('somebody has voted already')
  Object.assign(one, written(ask, one.id))
  return {}
}

/**
 * The reverse of `written`, so the result can be edited and sent back. Question ids are left out,
 * as `written` makes them again.
 */
function asWritten(ask: MemberAsk) {
  const { title, endTime, questions } = owned(ask)
  return {
    name: title,
    endTime,
    questions: questions.map(({ content, maxChoice, options }) => ({
      content,
      maxChoice,
      questionAttrs: options.map((value) => ({ value })),
    })),
  }
}

const api = '/api/v1/exam'

export const voteRoutes: Route[] = [
  member('GET', `${api}/vote/front`, list(true)),
  member('GET', `${api}/vote/front/vote-list`, list(false)),
  member('GET', `${api}/vote/front/paper`, (ask) =>
    paper(ask, voteOf(ask, ask.query.voteId), false),
  ),
  member('GET', `${api}/vote/front/user-record-detail`, (ask) =>
    paper(ask, voteOf(ask, ask.query.voteId), true),
  ),
  member('GET', `${api}/research-activity/front/summary-detail`, (ask) =>
    paper(ask, voteOf(ask, ask.query.voteId), true),
  ),
  member('POST', `${api}/research-answer-record/front/vote/submit`, submit),
  member('POST', `${api}/vote/front/app`, create),
  member('GET', `${api}/vote/front/app/:id`, asWritten),
  member('PUT', `${api}/vote/front/app/:id`, update),
  member('DELETE', `${api}/vote/front/app/:id`, (ask) => {
    const gone = owned(ask)
    // Puts a new array in place of the old one, so code has to read `votes` from the state and not
    // keep a reference.
    ask.state.train.votes = ask.state.train.votes.filter((one) => one !== gone)
    return {}
  }),
  member('PUT', `${api}/vote/front/end-vote/:id`, (ask) => {
    // `statusOf` counts a vote as over from its `endTime` on, so this takes effect at once.
    owned(ask).endTime = ask.now
    return {}
  }),
]
