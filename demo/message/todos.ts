/*
 * Puts together a member's to-do lists: surveys to fill in after a class, exam papers to mark, and
 * nominations. Surveys and older papers come from fixed tables here, while their state, the
 * waiting papers and the nominations are read from the state on each call, so an answer or a mark
 * shows at the next request. What a list holds depends on who asks: the newcomer has no surveys,
 * and the learner alone gets the papers of the past.
 */
import { summary } from '../train/nominations'
import { say } from '../english'
import { standingOf, planOf, attemptOf } from '../exam/attempts'
import { markingsOf } from '../exam/marking'
import type { MemberAsk } from '../kernel/kernel'
import { classActivity } from '../research/questionnaires'
import { find } from '../research/records'

const DAY = 86_400_000
/**
 * Nine in the morning, local time, of the day on which the module was loaded. It stays the same
 * while the program runs.
 */
const today = new Date().setHours(9, 0, 0, 0)

const isNew = ({ member }: MemberAsk) => member.name === 'newcomer'

/** As in the timetable: a part of an activity names that one, what stands alone only its class. */
const evaluations = [
  {
    id: 'class-section-3',
    activityId: classActivity.id,
    classInfo: { id: classActivity.classId, className: '内训师认证培训班', status: 5 },
  },
  {
    id: 'class-activity-12',
    classInfo: { id: classActivity.classId, className: '内训师认证培训班', status: 5 },
  },
  {
    id: 'class-1-evaluation',
    classInfo: { id: 'class-1', className: '青澜领航班 · 第六期', status: 7 },
  },
  {
    id: 'class-3-evaluation',
    classInfo: { id: 'class-3', className: '班组长能力提升班', status: 6 },
    isOver: true,
  },
]

/**
 * All entries share one questionnaire and differ in what it is about. An answer is matched on
 * activityId where there is one, otherwise on the class id, so answering for the class leaves the
 * entry for its activity open.
 */
export function evaluationsOf(ask: MemberAsk) {
  if (isNew(ask)) return []
  const research = find('survey-3')
  return evaluations.map(({ id, activityId, classInfo, isOver }, place) => {
    const isDone = ask.state.research.records.some(
      (one) =>
        one.memberId === ask.member.id &&
        one.researchId === research.id &&
        one.businessId === (activityId ?? classInfo.id) &&
        one.status === 1,
    )
    // An entry that is over has status 2 even if it was answered; the others have 1 when done and
    // 0 when not. The second one has no end at all.
    return {
      id: `evaluation-${place + 1}`,
      finishStatus: isOver ? 2 : Number(isDone),
      classActivity: {
        id,
        activityId,
        businessId: research.id,
        businessName: research.name,
        createTime: today - place * 3 * DAY,
        endTime: place === 1 ? null : isOver ? today - DAY : research.endTime,
        classInfo,
      },
    }
  })
}

const marked = [
  { id: 'exam-en-member-9-1', memberId: 'member-9', score: 8650 },
  { id: 'exam-en-member-11-1', memberId: 'member-11', score: null },
]

export function papersOf(ask: MemberAsk) {
  const nameOf = (memberId: string) => {
    const { fullName, organization } = ask.state.account.members.find(({ id }) => id === memberId)!
    return { fullName, organization }
  }
  const waiting = markingsOf(ask).map(({ recordId, examId, memberId }, place) => {
    const plan = planOf(ask, examId)
    // The result is dropped, so the call counts only for what it does to the state. Keep it before
    // the lookup of the record.
    standingOf(ask, plan, memberId)
    const { attempt } = attemptOf(ask, recordId)
    // A paper stays in the list after marking; only its submitTime changes from null to a time.
    const isMarked = attempt.status !== 5
    return {
      id: `to-do-${recordId}`,
      createTime: attempt.submitTime,
      submitTime: isMarked ? ask.now : null,
      examRecord: {
        id: recordId,
        submitTime: attempt.submitTime,
        score: attempt.score,
        member: nameOf(memberId),
        exam: { name: plan.name, sourceType: plan.sourceType, anonymityMark: place === 1 },
      },
    }
  })
  if (ask.member.name !== 'learner') return waiting
  // Ages follow the place: the first was created 6 days ago and handed in 4 days ago, the second 7
  // and 5. The second has no score, so readers must accept null here as well as in the orphan's
  // examRecord.
  const done = marked.map(({ id, memberId, score }, place) => ({
    id: `to-do-${id}`,
    createTime: today - (place + 6) * DAY,
    submitTime: today - (place + 4) * DAY,
    examRecord: {
      id,
      submitTime: today - (place + 6) * DAY,
      score,
      member: nameOf(memberId),
      exam: { name: '产品知识月度测验', sourceType: place + 1, anonymityMark: false },
    },
  }))
  // The record of this one was removed.
  const orphan = { id: 'to-do-removed', createTime: today - 20 * DAY, examRecord: null }
  return [...waiting, ...done, orphan]
}

say('服务案例分析考试（待评卷）', 'Service cases (to be marked)')

export const nominationsOf = (ask: MemberAsk) =>
  ask.state.train.nominations
    .filter(({ memberId }) => memberId === ask.member.id)
    .map((one) => summary(ask, one))
