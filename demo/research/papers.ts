/*
 * Builds the two papers a member can get of a questionnaire: a blank one, and one with the answers
 * of a record and the share of each option. Both put the same head before the questions of
 * `questionsOf`, whose ids tie a question to its answers. The shares add the answers in the shared
 * records to an invented crowd that depends on `joinNumber` alone, so they stay the same between
 * calls until somebody submits.
 */
import type { MemberAsk } from '../kernel/kernel'
import type { Questionnaire } from './questionnaires'
import { type Question, questionsOf } from './questions'
import type { Answer, AnswerRecord } from './records'

/** What members have chosen who are no part of the demo. */
const crowd = (members: number, question: number, option: number) =>
  Math.round(members / (1.4 + ((question + option * 2) % 5)))

/** Adds the share of members that chose each option. */
function counted<T extends { name: string }>(
  options: T[],
  { joinNumber }: Questionnaire,
  place: number,
  chosen: string[][],
) {
  // The divisor runs from 1.4 to 5.4, so it is never zero. With 742 members, the first question's
  // four options start at 530, 218, 137 and 309; each real answer naming the option adds one.
  const counts = options.map(
    ({ name }, option) =>
      crowd(joinNumber, place, option) + chosen.filter((names) => names.includes(name)).length,
  )
  // The base is all choices, not all members, so a multiple choice also adds up to about 100. In
  // that example 530 of 1194 gives "44.4"; a whole number loses its ".0", and no choices at all
  // give "0".
  const all = counts.reduce((sum, count) => sum + count, 0)
  return options.map((option, index) => ({
    ...option,
    selectPercent: all ? ((100 * counts[index]!) / all).toFixed(1).replace('.0', '') : '0',
  }))
}

const head = (research: Questionnaire) => ({
  researchQuestionaryId: research.id,
  name: research.name,
  answerPaperRule: research.answerPaperRule,
  permitViewCount: research.permitViewCount,
  questionaryDetail: research.notice?.replace(/<[^>]+>/g, '') ?? null,
  questionaryDetailRich: research.notice,
})

export const blankPaper = (research: Questionnaire) => ({
  ...head(research),
  questions: questionsOf(research.id, research.paper),
})

/** The questions with the answers of a record and the statistics. */
export function recordPaper(ask: MemberAsk, research: Questionnaire, record: AnswerRecord) {
  // Takes in every class and lecturer. A record that is merely open has no answers yet and adds
  // nothing.
  const all = ask.state.research.records.filter(({ researchId }) => researchId === research.id)
  const answersTo = ({ id }: Question): Answer[] =>
    all.flatMap(({ answers }) => answers.filter(({ questionId }) => questionId === id))
  return {
    ...head(research),
    questions: questionsOf(research.id, research.paper).map((question, place) => {
      const own = record.answers.find(({ questionId }) => questionId === question.id)
      const given = answersTo(question)
      // Text is split at its commas too, without effect: such a question has no options to count.
      const chosen = given.map(({ answer }) => answer.split(','))
      return {
        ...question,
        answer: own?.answer ?? '',
        remark: own?.remark ?? '',
        createTime: record.submitTime,
        questionAttrs: counted(question.questionAttrs, research, place, chosen),
        subs: question.subs.map((row, index) => ({
          ...row,
          choose: own?.subs[index] ?? null,
          questionAttrs: counted(
            row.questionAttrs,
            research,
            place + index,
            given.map(({ subs }) => [subs[index] ?? '']),
          ),
        })),
      }
    }),
  }
}
