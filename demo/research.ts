/*
 * Serves questionnaires from the list to the submitted answers, alone, for a class activity or for
 * a class as a whole. A record is found by its place: questionnaire, business and lecturer.
 * Opening goes through `openRecord`, reading through `recordOf`, and the submitting handlers run
 * `checkSubmission` before `submit`. All of them share `ask.state.research.records`, from which
 * the join counts and the evaluations of a class are worked out. Score sheets use some of the same
 * routes and branch off early.
 */
import { tasksOf } from './train/program'
import {
  type Ask,
  type MemberAsk,
  type Route,
  Fault,
  Refusal,
  member,
  open,
  paged,
} from './kernel/kernel'
import { required } from './kernel/refusals'
import { blankSheet, filledSheet, isScoreSheet, isSheetRecord, sheetRecord } from './match/sheets'
import { blankPaper, recordPaper } from './research/papers'
import {
  type Questionnaire,
  classActivity,
  classSurvey,
  questionnaires,
  statusOf,
} from './research/questionnaires'
import { questionsOf } from './research/questions'
import {
  type Answer,
  type AnswerRecord,
  type Place,
  checkSubmission,
  find,
  openRecord,
  recordOf,
  submit,
} from './research/records'

export interface ResearchState {
  records: AnswerRecord[]
}

/**
 * The business id of a questionnaire that is answered on its own, outside a class or activity.
 */
const ALONE = '0'

const alone = (researchId: string) => ({ researchId, businessId: ALONE, lecturerId: '' })

/** The learner has answered these before. */
const answered = (researchId: string, place: number): AnswerRecord => ({
  id: `research-record-${place + 1}`,
  memberId: 'member-1',
  ...alone(researchId),
  status: 1,
  submitTime: Date.now() - 20 * 24 * 3_600_000,
  answers: [
    { questionId: `${researchId}-1`, answer: '1', remark: '', subs: [] },
    { questionId: `${researchId}-2`, answer: '1,2', remark: '', subs: [] },
    { questionId: `${researchId}-3`, answer: '希望提前一周通知时间安排。', remark: '', subs: [] },
  ],
})

/**
 * Each call builds new records, so two states never share answers. `map` passes the index as
 * `place`, which gives research-record-1 and research-record-2.
 */
export const createState = (): ResearchState => ({
  records: ['survey-4', 'survey-9'].map(answered),
})

/**
 * Adds submitted records to the fixed number: 40 and two submitted ones make 42. It counts
 * records, not members, and leaves out those merely opened.
 */
const joined = ({ state }: Ask, { id, joinNumber }: Questionnaire) =>
  joinNumber +
  state.research.records.filter((one) => one.researchId === id && one.status === 1).length

/** Of all questionnaires, those in progress, those to come or those that are over. */
function list(ask: MemberAsk) {
  const { searchStatus } = required(ask.query, 'page', 'pageSize', 'searchStatus')
  // Translates the tab into a status: '1' to 3, '2' to 2, '3' to 4. Index 0 is only a filler,
  // since '0' lets everything through.
  const status = [undefined, 3, 2, 4][Number(searchStatus)]
  const found = questionnaires.filter(
    (one) => searchStatus === '0' || statusOf(one, ask.now) === status,
  )
  const items = found.map((one) => ({
    id: one.id,
    name: one.name,
    status: statusOf(one, ask.now),
    joinNumber: joined(ask, one),
    startTime: one.startTime,
    endTime: one.endTime,
  }))
  return paged(items, ask.query)
}

/** As the home page, subjects and classes name them. */
function briefs(ask: Ask) {
  // The answer follows the order of `questionnaires`, not that of the ids, and unknown ids are
  // simply left out.
  const wanted = (ask.query.ids ?? '').split(',')
  return questionnaires
    .filter(({ id }) => wanted.includes(id))
    .map((one) => ({
      id: one.id,
      name: one.name,
      coverId: one.coverId,
      coverPath: one.coverId,
      joinNumber: joined(ask, one),
      questionaryDetail: one.notice,
    }))
}

/** Year to minute, as the questionnaire's own screen gets it. */
const written = (time: number) => new Date(time).toLocaleString('sv').slice(0, 16)

function simpleData(ask: MemberAsk) {
  const research = find(ask.params.id)
  const { questions, questionaryDetail, questionaryDetailRich } = blankPaper(research)
  const { id, name, coverId, publishOrganization, topicIds, startTime, endTime } = research
  // Both times go out as text through `written`. The Swedish locale writes the date as
  // year-month-day, and 16 characters end after the minutes, as in 2026-03-05 14:30.
  return {
    id,
    name,
    coverId,
    publishOrganization,
    topicIds,
    questionaryDetail,
    questionaryDetailRich,
    status: statusOf(research, ask.now),
    joinNumber: joined(ask, research),
    questionNumber: questions.length,
    startTime: written(startTime),
    endTime: written(endTime),
  }
}

function access(ask: MemberAsk) {
  // The id may come in the query or in the body. If both have it, the body wins, as it is spread
  // last.
  const { researchQuestionaryId } = required({ ...ask.query, ...ask.body }, 'researchQuestionaryId')
  // Leaves before `openRecord`, so a questionnaire closed to all gets no record here.
  if (find(researchQuestionaryId).isClosedToAll) return {}
  const { id, status } = openRecord(ask, alone(researchQuestionaryId))
  return { id, status }
}

/** Only members who have opened it before have a record. */
function userRecord(ask: MemberAsk) {
  const { researchId } = required(ask.query, 'researchId', 'clientType')
  const research = find(researchId)
  // The empty object lets the destructuring work without a record; `id` is then undefined and the
  // answer is empty. Unlike `access`, this only looks and opens nothing.
  const { id, status } = recordOf(ask, alone(researchId)) ?? {}
  if (!id) return {}
  return {
    id,
    status,
    researchQuestionaryId: researchId,
    researchQuestionary: { id: researchId, status: statusOf(research, ask.now) },
  }
}

function businessRecord(ask: MemberAsk) {
  const { researchId, businessId } = required(ask.query, 'researchId', 'businessId', 'clientType')
  // Has to come before `find`, which looks up questionnaires.
  if (isScoreSheet(researchId)) return sheetRecord(ask)
  // A client that puts a missing id into an address sends this very word.
  if (businessId === 'undefined') throw new Fault('a business without an id')
  const { id, type } = find(researchId)
  // Splitting an empty text gives one empty piece. Without the filter, a request with no lecturers
  // would open a record for a lecturer without an id.
  const lecturers = (ask.query.businessIds ?? '').split(',').filter(Boolean)
  const shown = ({ id: recordId, status, lecturerId }: AnswerRecord) => ({
    id: recordId,
    status,
    ...(lecturerId && { lecturerId }),
  })
  const record = (lecturerId: string) =>
    shown(openRecord(ask, { researchId, businessId, lecturerId }))
  // An activity is rated lecturer by lecturer, so it gets one record for each id and `batch` 1.
  // Anything else gets a single record with no lecturer.
  if (businessId === classActivity.id)
    return { id, type, batch: 1, researchRecord: null, researchRecords: lecturers.map(record) }
  return { id, type, batch: 0, researchRecord: record(''), researchRecords: null }
}

function questions(ask: MemberAsk) {
  const { researchId } = required(ask.query, 'researchId')
  if (isScoreSheet(researchId)) return blankSheet()
  const research = find(researchId)
  // Here a closed questionnaire is a refusal, whereas `access` answers with an empty object.
  if (research.isClosedToAll) throw new Refusal(403, 'no right', 403)
  return blankPaper(research)
}

function answers(ask: MemberAsk) {
  const { id } = required(ask.query, 'id')
  if (isSheetRecord(id)) return filledSheet(ask)
  const record = ask.state.research.records.find((one) => one.id === id)
  // A missing record and one of another member get the same 404. Past this line `record` is
  // certain to exist.
  if (record?.memberId !== ask.member.id) throw new Refusal(404, 'no such record', 404)
  return recordPaper(ask, find(record.researchId), record)
}

/**
 * Answers arrive as JSON text inside the form. Malformed text throws here, before anything is
 * submitted.
 */
const parsed = (text: string) => JSON.parse(text) as Answer[]

function submitOne(ask: MemberAsk) {
  const form = required(ask.body, 'researchId', 'businessId', 'answers')
  const place = { researchId: form.researchId, businessId: form.businessId, lecturerId: '' }
  // Ratings of an activity need a lecturer each, so they have to come through `submitBatch`.
  if (form.businessId === classActivity.id) throw new Fault('answers for no lecturer')
  checkSubmission(ask, place, parsed(form.answers))
  const [record] = submit(ask, [place, parsed(form.answers)])
  return { id: record!.id, status: record!.status }
}

function submitBatch(ask: MemberAsk) {
  const { researchId, businessId, records } = required(
    ask.body,
    'researchId',
    'businessId',
    'records',
  )
  const given = JSON.parse(records) as { id: string; lecturerId: string; answers: Answer[] }[]
  if (!given.length) throw new Fault('a submission without answers')
  // Checks every entry before the one `submit` below. If the third fails, the first two aren't
  // stored either.
  const places = given.map(({ id, lecturerId, answers: own }) => {
    const place = { researchId, businessId, lecturerId }
    // The record must exist already, as `businessRecord` opens it, and its id must match the
    // lecturer's. Without a record the comparison fails as well.
    if (recordOf(ask, place)?.id !== id) throw new Fault(`${id} is no record of ${lecturerId}`)
    checkSubmission(ask, place, own)
    return place
  })
  // `places` was mapped from `given`, so the same index joins a place to its answers.
  submit(ask, ...places.map((place, index): [Place, Answer[]] => [place, given[index]!.answers]))
  return {}
}

/**
 * The one place of the class survey. `surveyRecord` and `submitSurvey` must use the same, or a
 * submitted survey would still look unanswered.
 */
const ofClass = { researchId: classSurvey.id, businessId: 'class', lecturerId: '' }

function surveyRecord(ask: MemberAsk) {
  find(required(ask.query, 'researchId').researchId)
  // A member who hasn't opened or submitted the survey gets a null id and status 0.
  const record = recordOf(ask, ofClass)
  return {
    id: record?.id ?? null,
    status: record?.status ?? 0,
    researchQuestionary: { questionaryDetail: classSurvey.notice },
  }
}

function submitSurvey(ask: MemberAsk) {
  const form = required(ask.body, 'researchId', 'answers')
  if (form.researchId !== classSurvey.id) throw new Fault('no survey of a class')
  const own = parsed(form.answers)
  for (const { questionId, answer, remark } of own) {
    const question = questionsOf(classSurvey.id, classSurvey.paper).find(
      ({ id }) => id === questionId,
    )
    // A scale is a question of type 1 with no value on any option. An unknown question gives
    // undefined here and is left to `checkSubmission`.
    const isScale = question?.type === 1 && question.questionAttrs.every(({ value }) => !value)
    // Answers above 2 need a remark: '3' with only blanks is refused, '2' passes without one.
    if (isScale && Number(answer) > 2 && !remark.trim())
      throw new Fault(`${questionId}: a complaint without a reason`)
  }
  checkSubmission(ask, ofClass, own)
  const [record] = submit(ask, [ofClass, own])
  return { id: record!.id, status: record!.status }
}

/** The evaluations of a class: of its activities, and of itself. */
function assessments(ask: MemberAsk) {
  const { classId, businessType } = required(ask.query, 'classId', 'memberId', 'businessType')
  // Other types come from the tasks of the class. Only type 2, the evaluations, is put together
  // below.
  if (businessType !== '2')
    return tasksOf(ask, classId).filter(({ kind }) => kind === Number(businessType))
  if (classId !== classActivity.classId) return []
  const research = find('survey-3')
  // One submitted record is enough, so an activity counts as done once a single lecturer has been
  // rated.
  const isDone = (businessId: string) =>
    ask.state.research.records.some(
      (one) =>
        one.memberId === ask.member.id &&
        one.researchId === research.id &&
        one.businessId === businessId &&
        one.status === 1,
    )
  const shown = {
    businessId: research.id,
    activityStatus: 2,
    startTime: research.startTime,
    endTime: research.endTime,
  }
  return [
    {
      ...shown,
      id: 'assessment-1',
      businessName: '讲师评估',
      required: 1,
      activityId: classActivity.id,
      attributionActivitiesName: '结构化思维与表达',
      classStudentActivityProgress: { finishStatus: Number(isDone(classActivity.id)) },
    },
    {
      ...shown,
      id: 'assessment-2',
      businessName: '第一周课程评估',
      required: 0,
      activityId: null,
      attributionActivitiesName: null,
      classStudentActivityProgress: { finishStatus: Number(isDone(classId)) },
    },
  ]
}

const exam = '/api/v1/exam'
const train = '/api/v1/train/questionnaire-survey'
const training = '/api/v1/training/student'

/**
 * The routes under `train` reuse `questions` and `answers`; only finding the record and submitting
 * differ for the survey of a class.
 */
export const routes: Route[] = [
  member('GET', `${exam}/research-activity/activity-list`, list),
  member('GET', `${exam}/research-activity/front/simple-data/:id`, simpleData),
  open('GET', `${exam}/research-activity/front/find-by-ids`, briefs),
  member('POST', `${exam}/research-activity/access`, access),
  member('GET', `${exam}/research-activity/relative-researchs`, (ask) => {
    const { researchQuestionaryId } = required(ask.query, 'researchQuestionaryId')
    // Questionnaires are related if they share a topic. The test on `id` further down skips empty
    // pieces, so two without topics don't count as related.
    const topics = find(researchQuestionaryId).topicIds.split(',')
    return questionnaires
      .filter((one) => one.id !== researchQuestionaryId && statusOf(one, ask.now) === 3)
      .filter((one) => one.topicIds.split(',').some((id) => id && topics.includes(id)))
      .map(({ id, name, coverId }) => ({ id, name, coverId }))
  }),
  member('GET', `${exam}/research-record/get-by-research`, userRecord),
  member('GET', `${exam}/research-record/research`, businessRecord),
  member('GET', `${exam}/research-record/front/research-detail`, questions),
  member('GET', `${exam}/research-record/front/detail`, answers),
  member('POST', `${exam}/research-answer-record/submit`, submitOne),
  member('POST', `${exam}/research-answer-record/front/batch-submit`, submitBatch),

  member('GET', `${train}/get-by-research`, surveyRecord),
  member('GET', `${train}/front/research-detail`, questions),
  member('GET', `${train}/detail`, answers),
  member('POST', `${train}/submit`, submitSurvey),

  member('GET', `${training}/lecture-activity/find-lectures-by-activity-id`, ({ query }) =>
    query.activityId === classActivity.id ? classActivity.lecturers : [],
  ),
  member('GET', `${training}/class-info/get-activity-section-business-list`, assessments),
]
