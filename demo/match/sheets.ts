/*
 * Serves one score sheet to jurors and turns their answers into a mark. A juror opens a record for
 * an assignment, reads the sheet blank or with earlier answers, and submits it; the total and the
 * answers then land on the Assignment in ask.state.match.jury. Showing and scoring both work from
 * the dimensions constant, and question ids and option names tie the answers to it.
 */
import { type MemberAsk, Fault, Refusal } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import type { Assignment } from './works'

/**
 * An option's name is its position as a string, and answers hold that name, so reordering options
 * changes what stored answers mean. Points become hundredths: 30 is kept as 3000.
 */
const options = (...all: [value: string, score: number][]) =>
  all.map(([value, score], place) => ({ name: `${place}`, value, score: score * 100 }))

const GRADES = options(['优秀', 10], ['良好', 8], ['一般', 5], ['需要改进', 2])

/** What a juror fills instead of giving a number; 100 points in all. */
const dimensions = [
  {
    id: 'dimension-1',
    name: '内容设计',
    questions: [
      {
        id: 'sheet-question-1',
        type: 1,
        content: '<p>教学目标是否<b>清晰可衡量</b>？</p>',
        required: 1,
        questionAttrs: options(['目标具体，学员能复述', 30], ['目标明确', 24], ['目标笼统', 12]),
        subs: [],
      },
      {
        id: 'sheet-question-2',
        type: 9,
        content: '请评价以下各项',
        required: 1,
        questionAttrs: [],
        subs: ['案例贴近业务', '结构完整', '时间分配合理'].map((content) => ({
          content,
          questionAttrs: GRADES,
        })),
      },
    ],
  },
  {
    id: 'dimension-2',
    name: null,
    questions: [
      {
        id: 'sheet-question-3',
        type: 1,
        content: '整体表现力',
        required: 1,
        questionAttrs: options(['有感染力', 40], ['自然流畅', 32], ['略显紧张', 20]),
        subs: [],
      },
      {
        id: 'sheet-question-4',
        type: 5,
        content: '给授课人的一条建议',
        required: 1,
        questionAttrs: [],
        subs: [],
      },
    ],
  },
]

const questions = dimensions.flatMap((one) => one.questions)

export const isScoreSheet = (id?: string): boolean => id === 'score-sheet-1'
export const isSheetRecord = (id = ''): boolean => id.startsWith('jury-record-')

const assigned = (ask: MemberAsk, id: string): Assignment => {
  // The member is checked along with the id, so another juror's assignment gets the same 404 as
  // one that doesn't exist.
  const found = ask.state.match.jury.find((one) => one.id === id && one.memberId === ask.member.id)
  if (!found) throw new Refusal(404, 'no such works to judge', 404)
  return found
}

/** The juror's record, opened where there is none. */
export function sheetRecord(ask: MemberAsk) {
  const { researchId, businessId } = required(ask.query, 'researchId', 'businessId')
  const own = assigned(ask, businessId)
  // Set once and derived from the assignment, so opening it again gives the same record.
  // filledSheet looks the assignment up by this id.
  own.recordId ??= `jury-record-${own.id}`
  // Compared with null because a mark of 0 also counts as marked.
  const researchRecord = { id: own.recordId, status: own.score === null ? 0 : 1 }
  return { id: researchId, type: 3, batch: 0, researchRecord, researchRecords: null }
}

export const blankSheet = () => ({ id: 'score-sheet-1', dimensions })

export function filledSheet(ask: MemberAsk) {
  const { id } = required(ask.query, 'id')
  const own = ask.state.match.jury.find(
    (one) => one.recordId === id && one.memberId === ask.member.id,
  )
  if (!own) throw new Refusal(404, 'no such record', 404)
  return {
    id: 'score-sheet-1',
    dimensions: dimensions.map((dimension) => ({
      ...dimension,
      questions: dimension.questions.map((question) => {
        // A question without an answer yet shows null, and so does each of its rows. The spreads
        // make copies, so one juror's choices never get into the shared sheet.
        const given = own.answers.find(({ questionId }) => questionId === question.id)
        return {
          ...question,
          answer: given?.answer ?? null,
          subs: question.subs.map((row, place) => ({ ...row, choose: given?.subs[place] ?? null })),
        }
      }),
    })),
  }
}

/**
 * Adds up hundredths and refuses the whole sheet at the first open question. First option, grades
 * 1, 1 and 2, then third option gives 3000 + 800 + 800 + 500 + 2000 = 7100, or 71 points.
 */
function scoreOf(answers: Assignment['answers']): number {
  let sum = 0
  const points = (list: { name: string; score: number }[], name = '') => {
    const found = list.find((one) => one.name === name)
    if (!found) throw new Refusal(910003, 'an open question')
    sum += found.score
  }
  for (const { id, type, questionAttrs, subs } of questions) {
    const given = answers.find(({ questionId }) => questionId === id)
    // Free text must not be blank but adds nothing to the sum.
    if (type === 5 && !given?.answer.trim()) throw new Refusal(910003, 'an open question')
    if (type === 1) points(questionAttrs, given?.answer)
    for (const [place, row] of subs.entries()) points(row.questionAttrs, given?.subs[place])
  }
  return sum
}

export function submitSheet(ask: MemberAsk, recordId?: string) {
  const form = required(ask.body, 'researchId', 'businessId', 'answers')
  if (!isScoreSheet(form.researchId)) throw new Fault('no score sheet')
  const own = assigned(ask, form.businessId)
  // With a recordId this changes an earlier mark and the id must be the assignment's own; without
  // one it is a first mark, refused once a score exists.
  if (recordId ? own.recordId !== recordId : own.score !== null)
    throw new Refusal(80009, 'marked before')
  const answers = JSON.parse(form.answers) as Assignment['answers']
  // scoreOf may throw, so it runs before anything is stored; a refused sheet leaves the earlier
  // score and answers as they were.
  own.score = scoreOf(answers)
  own.answers = answers
  return { id: own.recordId, status: 1 }
}
