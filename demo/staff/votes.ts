/*
 * Lets members publish votes in a class, and lets others take part and see the results. Votes live
 * in `state.staff.votes` and are changed in place; `find` looks one up, and `own` also insists on
 * the publisher. What a publisher sends passes through `written` before it is stored, and what a
 * voter sends is checked in `submit`. `row` and `paper` turn the stored votes into replies for the
 * lists and for a single vote.
 */
import { type MemberAsk, type Route, Fault, Refusal, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { english } from '../english'

const HOUR = 3_600_000
const DAY = 24 * HOUR

interface Question {
  content: string
  /** 1 single choice, 2 to 4 at most so many, 0 any number. */
  maxChoice: number
  questionAttrs: { value: string }[]
}

/**
 * Answers refer to questions and options by position: `[['0'], ['1', '2']]` means the first option
 * of the first question and the second and third of the second. Reordering them after a vote would
 * change what was chosen.
 */
export interface ClassVote {
  id: string
  classId: string
  name: string
  publisherId: string
  endTime: number
  questions: Question[]
  /** By member: the names of the options chosen, for each question. */
  answers: Map<string, string[][]>
}

const say = (own: string, foreign: string) => {
  // Records the translation as a side effect; a text that has one already keeps it.
  english[own] ??= foreign
  return own
}

const titles = [
  ['结业分享，你想听谁讲？', 'Who should speak at the closing day?'],
  ['周末加课安排在哪一天', 'Which day for the extra lesson?'],
  ['小组共创选题', 'A topic for the group work'],
  ['午餐口味小调查', 'What shall we have for lunch?'],
  ['最想参观的标杆企业', 'Which company shall we visit?'],
  ['结业合影地点', 'Where to take the class photo'],
  ['下一本共读书目', 'Our next book'],
] as const

/** Enough for a second page. */
export function createVotes(now: number): ClassVote[] {
  // All the votes made here share these option objects, so a change to one in place would show in
  // every vote.
  const speakers = ['吴雨桐', '冯子涵', '韩磊'].map((value) => ({ value }))
  const days = [
    say('周六上午', 'Saturday morning'),
    say('周六下午', 'Saturday afternoon'),
    say('周日上午', 'Sunday morning'),
  ].map((value) => ({ value }))
  const voters = Array.from({ length: 9 }, (_, place) => `member-${place + 7}`)
  return Array.from({ length: 14 }, (_, place) => {
    const [own, foreign] = titles[place % titles.length]!
    const questions: Question[] = [
      {
        content: say('你最期待哪一位？', 'Whom do you look forward to?'),
        maxChoice: 1,
        questionAttrs: speakers,
      },
      {
        content: say('哪些时间你方便？', 'When do you have time?'),
        maxChoice: 2,
        questionAttrs: days,
      },
    ]
    // The ends run from five days ahead downwards in steps of two: `vote-1` to `vote-3` are open,
    // and `vote-4` ended a day ago. `vote-2` has no answers, so its publisher can still change it.
    return {
      id: `vote-${place + 1}`,
      classId: 'class-2',
      name: say(own, foreign),
      publisherId: place % 3 === 2 ? 'member-11' : 'member-1',
      endTime: now + (5 - place * 2) * DAY,
      questions,
      answers: new Map(
        place === 1
          ? []
          : voters.map((id, at) => [id, [[String(at % 2)], [String(at % 3), '1']]] as const),
      ) as ClassVote['answers'],
    }
  })
}

const LATE = 34010
/**
 * The moment of the end counts as over already, which is why ending a vote with the current time
 * closes it at once.
 */
const isOver = ({ endTime }: ClassVote, now: number) => endTime <= now

/**
 * Takes the id from the path unless the caller passes one, as `paper` and `submit` do.
 */
function find(ask: MemberAsk, id = ask.params.id): ClassVote {
  const found = ask.state.staff.votes.find((one) => one.id === id)
  if (!found) throw new Refusal(404, 'no such vote', 404)
  return found
}

function own(ask: MemberAsk): ClassVote {
  const found = find(ask)
  if (found.publisherId !== ask.member.id) throw new Fault("somebody else's vote")
  return found
}

function row({ state, now, member: who }: MemberAsk, one: ClassVote, forTrainee: boolean) {
  const publisher = state.account.members.find(({ id }) => id === one.publisherId)!
  const hasVoted = one.answers.has(who.id)
  // The end is checked first, so a closed vote shows 4 whether or not the member took part. Status
  // 3 carries two labels: a trainee has voted, or the publisher's vote is running.
  const [status, statusName] = isOver(one, now)
    ? [4, say('已结束', 'Closed')]
    : forTrainee && !hasVoted
      ? [1, say('待投票', 'To vote')]
      : [3, forTrainee ? say('已投票', 'Voted') : say('进行中', 'Open')]
  return {
    id: one.id,
    name: one.name,
    title: one.name,
    status,
    statusName,
    publishMember: { id: publisher.id, fullName: publisher.fullName },
    joinNumber: one.answers.size,
    endTime: one.endTime,
    ...(forTrainee && { ismove: isOver(one, now) ? 1 : 0 }),
  }
}

/**
 * Called once with the kind of reader to make a handler. Both kinds leave out what the member has
 * hidden; the key, member id, space and vote id, must be built just as in `remove`.
 */
const list = (forTrainee: boolean) => (ask: MemberAsk) => {
  const { classId } = required(ask.query, 'classId', 'page', 'pageSize')
  const votes = ask.state.staff.votes.filter(
    (one) =>
      one.classId === classId && !ask.state.staff.hiddenVotes.has(`${ask.member.id} ${one.id}`),
  )
  return paged(
    votes.map((one) => row(ask, one, forTrainee)),
    ask.query,
  )
}

function readQuestions(text: string): Question[] {
  const questions = JSON.parse(text) as Question[]
  const isWhole = questions.every(
    ({ content, maxChoice, questionAttrs }) =>
      content &&
      content.length <= 30 &&
      [0, 1, 2, 3, 4].includes(maxChoice) &&
      questionAttrs.every(({ value }) => value && value.length <= 5000),
  )
  // `every` is true for an empty list, so the length needs its own test.
  if (!questions.length || !isWhole) throw new Fault('a vote with gaps')
  return questions
}

function written(ask: MemberAsk) {
  const { name, endTime, questions } = required(ask.body, 'name', 'endTime', 'questions')
  if (name.length > 30) throw new Fault('a title of more than 30 characters')
  if (Number(endTime) <= ask.now) throw new Refusal(LATE)
  return { name, endTime: Number(endTime), questions: readQuestions(questions) }
}

function create(ask: MemberAsk) {
  const { classId } = required(ask.body, 'classId')
  const { votes } = ask.state.staff
  // The count alone could repeat after a vote was removed; the time keeps the ids apart.
  const id = `vote-${votes.length + 1}-${ask.now}`
  const publisherId = ask.member.id
  // `written` runs before `unshift`, so a refused vote leaves the list as it was. New votes come
  // first.
  votes.unshift({ id, classId, publisherId, answers: new Map(), ...written(ask) })
  return { id }
}

function update(ask: MemberAsk) {
  const vote = own(ask)
  // Answers are kept by position, so new questions would give them another meaning.
  if (vote.answers.size) throw new Fault('somebody has voted already')
  // Replaces name, end and questions together, and only after all the checks have passed; id,
  // class and publisher stay.
  Object.assign(vote, written(ask))
  return {}
}

/** A publisher's vote is gone for all; a trainee only takes it off the own list. */
function remove(ask: MemberAsk) {
  const { votes, hiddenVotes } = ask.state.staff
  const vote = find(ask)
  if (vote.publisherId === ask.member.id) votes.splice(votes.indexOf(vote), 1)
  else hiddenVotes.add(`${ask.member.id} ${vote.id}`)
  return {}
}

/**
 * Gives the same paper with or without the counts. Either way, a member who has voted finds their
 * own choice in it: one name for a single choice, otherwise a list.
 */
function paper(ask: MemberAsk, withResults: boolean) {
  const vote = find(ask, required(ask.query, 'id').id)
  const given = [...vote.answers.values()]
  const mine = vote.answers.get(ask.member.id)
  return {
    id: vote.id,
    title: vote.name,
    participantsNum: given.length,
    questions: vote.questions.map(({ content, maxChoice, questionAttrs }, place) => ({
      id: `${vote.id}-${place}`,
      type: maxChoice === 1 ? 1 : 2,
      typeTitle: maxChoice === 1 ? say('单选', 'Single') : say('多选', 'Multiple'),
      content,
      selectText: maxChoice > 1 ? `（最多选${maxChoice}项）` : '',
      maxChoice,
      ...(mine && { answer: maxChoice === 1 ? mine[place]?.[0] : mine[place] }),
      questionAttrs: questionAttrs.map(({ value }, at) => {
        const selectCount = given.filter((one) => one[place]?.includes(String(at))).length
        // A share of the voters, not of the choices, so a multiple choice can add up to more than
        // 100. If 5 of 9 chose an option, it shows 56. Without voters the result is 0 instead of a
        // division by zero.
        const selectPercent = given.length && Math.round((selectCount * 100) / given.length)
        return { name: String(at), value, ...(withResults && { selectCount, selectPercent }) }
      }),
    })),
  }
}

/** `answers`: for each question the names of the options chosen. */
function submit(ask: MemberAsk) {
  const { id, answers } = required(ask.body, 'id', 'answers')
  const vote = find(ask, id)
  if (isOver(vote, ask.now)) throw new Refusal(LATE)
  if (vote.answers.has(ask.member.id)) throw new Fault('a second vote')
  const chosen = JSON.parse(answers) as string[][]
  // Each question needs at least one choice. A `maxChoice` of 2 admits one or two, while 0 sets no
  // upper limit.
  const isWhole = vote.questions.every(({ maxChoice }, place) => {
    const count = chosen[place]?.length ?? 0
    return count > 0 && (!maxChoice || count <= maxChoice)
  })
  if (!isWhole) throw new Fault('an incomplete vote')
  vote.answers.set(ask.member.id, chosen)
  return {}
}

const exam = '/api/v1/exam'
const front = `${exam}/vote/front`

export const voteRoutes: Route[] = [
  member('GET', front, list(false)),
  member('GET', `${front}/vote-list`, list(true)),
  member('POST', `${front}/app`, create),
  member('GET', `${front}/app/:id`, (ask) => {
    const { id, name, endTime, questions } = own(ask)
    return { id, name, endTime, questions }
  }),
  member('PUT', `${front}/app/:id`, update),
  member('DELETE', `${front}/app/:id`, remove),
  member('PUT', `${front}/end-vote/:id`, (ask) => {
    const vote = own(ask)
    // Keeps the earlier end of a vote that is over already, so ending it twice doesn't move the
    // time.
    vote.endTime = Math.min(vote.endTime, ask.now)
    return {}
  }),
  member('GET', `${front}/paper`, (ask) => paper(ask, false)),
  member('GET', `${front}/user-record-detail`, (ask) => paper(ask, true)),
  member('GET', `${exam}/research-activity/front/summary-detail`, (ask) => paper(ask, true)),
  member('POST', `${exam}/research-answer-record/front/vote/submit`, submit),
]
