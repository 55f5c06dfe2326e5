import type { ExamUserRecord } from './examTypes'

/*
 * What a member may do with an exam at this moment. Pure functions of the member's record; the codes
 * and the order of their tests are the platform's. Nothing leads to 9 and 27.
 *
 *  0  may begin, as it names no times
 *  1  may sign up
 *  2  the sign-up waits for its approval
 *  3  signed up; the exam hasn't begun
 *  4  hasn't begun
 *  5  may begin
 *  6  taken; may be taken again, and the answers be seen
 *  7  taken; not again, but the answers may be seen
 *  8  taken; not again, nor may the answers be seen yet
 * 10  the sign-up hasn't begun
 * 11  over, and brought a certificate
 * 12  cancelled
 * 13  over, and was never taken
 * 14  an attempt is running
 * 15  the sign-up is over
 * 16  handed in and being processed; may be taken again
 * 17  handed in and being processed
 * 18  the attempt was reset: to be taken again
 * 19  cancelled, with a result; only in the member's own list
 * 20  taken; may be taken again, but the answers not be seen yet
 * 21  for named members, and this is none of them
 * 22  the sign-up was refused
 * 23  as 6, with several attempts; the member's own list has 6
 * 24  as 7 or 8, with several attempts
 * 25  over, but an attempt is still running
 * 26  over, or the sign-up was refused since; there is a result
 * 28  its paper is being synchronised
 * 29  has no paper yet
 * 30  the same; signed up
 * 31  the same; the sign-up was refused
 * 32  as 18, with several attempts
 * 33  as 18, and the answers may be seen
 */

type Exam = ExamUserRecord
type Value = number | null | undefined

const isNumber = (value: Value): value is number => typeof value === 'number'
/** Comparisons with something absent are false; a null would count as 0. */
const isLess = (one: Value, other: Value) => isNumber(one) && isNumber(other) && one < other
const isWithin = (start: Value, time: number, end: Value) =>
  isNumber(start) && isNumber(end) && start <= time && time <= end

const attempt = (exam: Exam) => exam.examRecord ?? {}
const nowFor = (exam: Exam) => attempt(exam).currentTime || Date.now()
const isFree = ({ type }: Exam) => type === 3 || type === 4
const hasPassed = ({ examRegist }: Exam) => examRegist?.passStatus === 0
export const hasAttemptsLeft = ({ allowExamTimes, examedTimes }: Exam) =>
  isLess(examedTimes, allowExamTimes) || allowExamTimes === 0

const beforeExam = (exam: Exam, start: Value) => isLess(nowFor(exam), start)
const afterExam = (exam: Exam) => isLess(exam.endTime, nowFor(exam))
const processExam = (exam: Exam, start: Value, end: Value) => isWithin(start, nowFor(exam), end)

const hasExamed = ({ examedTimes }: Exam) => isLess(0, examedTimes)
const isFirstTimeToExam = ({ examedTimes }: Exam) => examedTimes === 0
const showExamRecords = ({ examedTimes }: Exam) => isLess(1, examedTimes)

const currentRecordOver = (exam: Exam) => isLess(4, attempt(exam).status)
const canViewDetail = currentRecordOver
const paperProcess = (exam: Exam) =>
  isLess(attempt(exam).status, 4) && Boolean(attempt(exam).submitTime)
const overExam = (exam: Exam) => currentRecordOver(exam) || hasExamed(exam) || paperProcess(exam)
const examStarting = (exam: Exam) => {
  const { id, startTime, status } = attempt(exam)
  return Boolean(id && startTime) && isLess(status, 5)
}
const currentRecordStarting = (exam: Exam) => {
  const { startTime, status } = attempt(exam)
  return Boolean(startTime) && isLess(1, status) && isLess(status, 5)
}
const isReset = (exam: Exam) => attempt(exam).isReset === 1

const waitApprove = ({ signUp }: Exam) => signUp?.status === 1
const beRejected = ({ signUp }: Exam) => signUp?.status === 3
const needSignUp = ({ signUp }: Exam) => !signUp?.id || signUp.status === 4
const isSignUpType = (exam: Exam) =>
  (exam.needApplicant === 1 && isFirstTimeToExam(exam) && !attempt(exam).id) || beRejected(exam)
const isInApplcantTimeRange = (exam: Exam) =>
  isWithin(exam.applicantStartTime, nowFor(exam), exam.applicantEndTime)
const overApplcantTime = (exam: Exam) => isLess(exam.applicantEndTime, nowFor(exam))

function signUpExam(exam: Exam): number {
  if (!isSignUpType(exam)) return 0
  if (needSignUp(exam)) {
    if (isInApplcantTimeRange(exam)) return 1
    return overApplcantTime(exam) ? 15 : 10
  }
  if (waitApprove(exam)) return 2
  return beRejected(exam) ? 22 : 3
}

function canExamMore(exam: Exam): boolean {
  if (isFree(exam)) return hasAttemptsLeft(exam)
  if (waitsForMarks(exam) || !exam.examRegist || !hasAttemptsLeft(exam)) return false
  return !hasPassed(exam) || exam.isRepeat === 1
}

function canViewDetailImmd(exam: Exam): boolean {
  const isFinished = currentRecordOver(exam) || Boolean(attempt(exam).submitTime)
  if (isFinished && exam.paperViewRule === 1) return true
  return !isFree(exam) && hasPassed(exam) && exam.paperViewRule === 2
}

const examCanceled = ({ status }: Exam) => status === 1
const syncPaperNow = ({ status }: Exam) => status === 7
const noPaperClass = ({ paperClass }: Exam) => !paperClass
const removedRecordInSendPersonExam = (exam: Exam) => exam.sendToCenter === 1 && !attempt(exam).id

/** A reset attempt that can be seen again. */
function viewMode(exam: Exam): number {
  if (isFirstTimeToExam(exam)) return 18
  if (canExamMore(exam)) return showExamRecords(exam) ? 32 : 33
  return showExamRecords(exam) ? 24 : 7
}

function resetStatus(exam: Exam): number {
  const { paperViewRule, isShowAnswerImmed } = exam
  const canView = isFree(exam)
    ? isShowAnswerImmed === 1 || isShowAnswerImmed === 2
    : paperViewRule === 1 || (paperViewRule === 2 && hasPassed(exam))
  return canView ? viewMode(exam) : 18
}

function statusWithoutPaper(exam: Exam, signUp: number): number {
  if (!isInApplcantTimeRange(exam)) return 29
  return { 3: 30, 22: 31 }[signUp] ?? 29
}

function statusDuring(exam: Exam, signUp: number, fromMyExams: boolean): number {
  if (signUp !== 0 && signUp !== 3) return signUp
  if (isReset(exam)) return resetStatus(exam)
  const isOver = overExam(exam)
  const canRepeat = canExamMore(exam)
  const isSeveral = showExamRecords(exam) && !fromMyExams
  if (isOver && paperProcess(exam)) return canRepeat && isFree(exam) ? 16 : 17
  if (isOver && canViewDetailImmd(exam)) {
    if (!canRepeat) return isSeveral ? 24 : 7
    if (currentRecordStarting(exam)) return 14
    return isSeveral ? 23 : 6
  }
  if (canRepeat && currentRecordOver(exam)) return 20
  if (canRepeat && currentRecordStarting(exam)) return 14
  if (isFirstTimeToExam(exam)) return examStarting(exam) ? 14 : 5
  if (!isOver) return 5
  return showExamRecords(exam) ? 24 : 8
}

function statusWhenOver(exam: Exam, fromMyExams: boolean): number {
  const isSeveral = showExamRecords(exam) && !fromMyExams
  if (overExam(exam) && paperProcess(exam)) return canExamMore(exam) && isFree(exam) ? 16 : 17
  if (currentRecordStarting(exam)) return isSeveral ? 14 : 25
  if (exam.hasCert && isLess(5, attempt(exam).status)) return 11
  if (canViewDetail(exam)) return isSeveral ? 24 : 26
  return 13
}

function getUserStatusOfExam(exam: Exam, fromMyExams = false): number {
  const signUp = signUpExam(exam)
  if (examCanceled(exam)) return fromMyExams && canViewDetail(exam) ? 19 : 12
  if (syncPaperNow(exam)) return 28
  if (noPaperClass(exam)) return statusWithoutPaper(exam, signUp)
  if (removedRecordInSendPersonExam(exam)) return 21
  if (attempt(exam).score && beRejected(exam)) return 26
  if (beforeExam(exam, exam.startTime)) {
    return hasExamed(exam) && canViewDetailImmd(exam) ? 7 : signUp || 4
  }
  if (processExam(exam, exam.startTime, exam.endTime) || isReset(exam)) {
    return statusDuring(exam, signUp, fromMyExams)
  }
  return afterExam(exam) ? statusWhenOver(exam, fromMyExams) : 0
}

export const canSignUp = (code: number): boolean => code === 1
/** A sign-up that was taken, or still waits for its answer. */
export const canWithdraw = (code: number): boolean => [2, 3, 30].includes(code)
export const canBegin = (code: number | undefined): boolean => code === 0 || code === 5
/** An attempt is running. */
export const canGoOn = (code: number): boolean => code === 14 || code === 25
/** The latest attempt was handed in, and a marker has to score it. */
export const waitsForMarks = (exam: Exam): boolean => attempt(exam).status === 5
/** Nobody can enter now: the paper is being made, or the latest attempt processed or marked. */
export const isBusy = (exam: Exam): boolean =>
  exam.status === 2 || waitsForMarks(exam) || paperProcess(exam)
/** The member may take the exam again. */
const isReExam = (code: number) => [6, 16, 18, 20, 23, 32, 33].includes(code)
/** The member may see a result. */
const isExamDetail = (code: number) => [6, 7, 9, 16, 19, 23, 24, 26, 33].includes(code)

const checkExamScores = (exam: Exam) => hasPassed(exam) || attempt(exam).status === 6
const isNotAllowRepeat = (exam: Exam, code: number) =>
  exam.isRepeat === 0 && isLess(0, exam.allowExamTimes) && isReExam(code) && checkExamScores(exam)
const checkExamScoresCanViewDetial = (exam: Exam) =>
  !isFree(exam) && exam.paperViewRule === 2 && !checkExamScores(exam)

function canShowViewDetailButton(exam: Exam): boolean {
  if (exam.paperViewRule === 0) return isLess(exam.endTime, attempt(exam).currentTime)
  return exam.paperViewRule === 1 || (exam.paperViewRule === 2 && checkExamScores(exam))
}

const courseIsShowDetail = (exam: Exam) =>
  exam.isOverByPassExam === 0 ? isLess(6, exam.examRegist?.status) : hasPassed(exam)

export const examHelp = {
  beforeExam,
  afterExam,
  processExam,
  overExam,
  isSignUpType,
  needSignUp,
  waitApprove,
  beRejected,
  isInApplcantTimeRange,
  overApplcantTime,
  isFirstTimeToExam,
  canExamMore,
  canViewDetailImmd,
  examCanceled,
  signUpExam,
  paperProcess,
  examStarting,
  hasExamed,
  isReset,
  currentRecordStarting,
  currentRecordOver,
  canViewDetail,
  removedRecordInSendPersonExam,
  showExamRecords,
  syncPaperNow,
  noPaperClass,
  viewMode,
  getUserStatusOfExam,
  isReExam,
  isExamDetail,
  isNotAllowRepeat,
  checkExamScores,
  checkExamScoresCanViewDetial,
  canShowViewDetailButton,
  courseIsShowDetail,
}
