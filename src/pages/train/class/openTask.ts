/*
 * Takes a class activity, section or to-do through a row of checks and then sends it to the screen
 * or store action for its kind. `openTask` asks in a fixed order: may the member take part, does
 * `importType` rule it out, is it a finished exam, is the class closed, is it within its time.
 * What passes goes to `gotoSessionTask` for sections and to `gotoTask` for the rest. Both paths
 * hang on `isSection`, since one `businessType` number can mean different kinds in the two.
 */
import { instantOf } from '@/commons/format/time'
import { openObject } from '@/commons/links/objectKinds'
import { messageBox, toast } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import type { Id } from '@/store/records'
import { staying } from '@/store/staying'
import { store } from '@/store/store'
import { timeFor } from '@/store/timeFor'
import {
  ActivitySectionTypes,
  type ClassActivityItem,
  type ClassRecord,
  type ClassSection,
  type ClassTodoItem,
  businessTypes,
} from '@/store/train/types'
import { isClosedClass } from './useClass'

export type AnyTask = ClassActivityItem | ClassSection | ClassTodoItem

const MAKE_UP = 9
/**
 * Sections count this as an exam, while 4 on an activity is a live broadcast, so the two lists in
 * `isExam` must not be merged.
 */
const MAKE_UP_SECTION = 4

/** A section of an activity has a name of its own; its kinds are counted in another way. */
export const isSection = (task: AnyTask): task is ClassSection =>
  'name' in task && Boolean(task.name)

/** An activity and a section may have the same id, or none. */
export const keyOf = (task: AnyTask): string =>
  `${isSection(task) ? 'section' : 'activity'} ${task.id || JSON.stringify(task)}`

/** The names of the kinds of activities, by which the to-dos call them. */
export const getBusinessType = (): Record<number, string> => ({
  0: '面授课程',
  1: '考试',
  2: '评估',
  3: '调研',
  4: '直播',
  5: '作业',
  6: '其他',
  7: '考核考试',
  8: '在线课程',
  9: '补考',
})

export const kindOf = (task: AnyTask): string | undefined =>
  isSection(task)
    ? texts.trainStrings.stateKey.activitySectionsBType[task.businessType]
    : getBusinessType()[task.businessType]

/**
 * An empty name falls through to the next choice, ending with a fixed text when even the kind is
 * unknown.
 */
export const titleOf = (task: AnyTask): string =>
  ('businessName' in task && task.businessName) ||
  ('name' in task && task.name) ||
  kindOf(task) ||
  texts.trainStrings.signup.nothing

const { EXAME, EXAM_KH, ASSESSMENT, INVESTIGATE, LIVE, ASSIGNMENT, COURSE } = businessTypes

export const isExam = (task: AnyTask): boolean =>
  (isSection(task)
    ? [ActivitySectionTypes.EXAME, MAKE_UP_SECTION]
    : [EXAME, EXAM_KH, MAKE_UP]
  ).some((kind) => kind === task.businessType)

/**
 * A task without any progress record counts as unfinished.
 */
const isFinished = ({ classStudentActivityProgress: progress }: AnyTask) =>
  progress?.finishStatus === 1

async function isInTime(task: AnyTask): Promise<boolean> {
  // A missing start or end leaves that side open. Both limits belong to the window: with 1000 to
  // 2000, 2000 is still in time and 2001 is not.
  const { start = 0, end = Infinity } = windowOf(task)
  const now = await timeFor(start, end)
  return start <= now && now <= end
}

interface TaskEntry {
  classId: Id
  data: ClassRecord
  /** Shows the member's attempts at an exam that has been handed in. */
  showAttempts: (task: AnyTask) => unknown
}

/** Opens what the class asks of the member, or says why not. */
export async function openTask(task: AnyTask, entry: TaskEntry): Promise<void> {
  const { classId, data } = entry
  if (!(await store.dispatch('mayTakePart', classId))) return
  if (task.importType === 1) return toast(texts.trainStrings.assignmentAct)
  // Stands before the checks of class and time, so attempts stay visible after either has ended.
  if (isExam(task) && isFinished(task)) return void entry.showAttempts(task)
  // What was handed in can be read, and so can its mark.
  const isReadable = isFinished(task) && isHomework(task)
  if (isClosedClass(data) && !isReadable) {
    // For a section this action has the first say, and a falsy answer ends here without the
    // message below.
    if (isSection(task) && !(await store.dispatch('beforeTranGoToSubAct', { key: task }))) return
    const { msgs, sure: confirm } = texts.trainStrings.classCalendar
    void messageBox({ message: msgs.classFinished, confirm })
    return
  }
  // A questionnaire's own gate says when it opens.
  const isTimedLater = !isSection(task) && task.businessType === INVESTIGATE
  if (!isReadable && !isTimedLater) {
    // Taken before the wait, so that a member who has left meanwhile gets neither a message nor a
    // new screen.
    const isHere = staying()
    const isOpen = await isInTime(task)
    if (!isHere()) return
    if (!isOpen) return toast(texts.trainStrings.activityNoInTime)
  }
  await (isSection(task) ? gotoSessionTask(task, data) : gotoTask(task, classId))
}

const isHomework = (task: AnyTask) =>
  task.businessType === (isSection(task) ? ActivitySectionTypes.ASSIGNMENT : ASSIGNMENT)

const enterExam = ({ businessId: id }: AnyTask) =>
  store.dispatch('before_exam', { id, from: 'train' })

const windowOf = ({ startTime, endTime }: AnyTask) => ({
  start: instantOf(startTime),
  end: instantOf(endTime),
})

async function gotoSessionTask(task: ClassSection, { status }: ClassRecord): Promise<void> {
  // The names shift here: the section's `businessId` goes out as `id`, and its `activityId` as
  // `businessId`.
  const { businessId: id, activityId: businessId } = task
  if (isExam(task)) await enterExam(task)
  else if (task.businessType === ActivitySectionTypes.ASSIGNMENT) {
    await openObject('homework', String(id))
  } else if (task.businessType === ActivitySectionTypes.ASSESSMENT) {
    const gates = { ...windowOf(task), type: 3, status }
    await store.dispatch('before_research', { id, businessId, ...gates })
  }
}

async function gotoTask(task: AnyTask, classId: Id): Promise<void> {
  const { businessId: id } = task
  if (isExam(task)) return enterExam(task)
  switch (task.businessType) {
    case ASSESSMENT:
      // Here the class stands as `businessId`, where a section gives its activity.
      return store.dispatch('before_research', { id, businessId: classId, ...windowOf(task) })
    case INVESTIGATE:
      return store.dispatch('beforeTranResearch', { data: task, classId })
    case LIVE:
      return openObject('live', String(id))
    case ASSIGNMENT:
      return openObject('homework', String(id))
    case COURSE:
      return openObject('course', String(id))
    default:
  }
}
