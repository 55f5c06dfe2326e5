import { messageBox, toast } from '@/commons/screen/feedback'
import { sayFailure } from '@/commons/screen/sayFailure'
import { knownMemberId } from '@/commons/session/memberKnown'
import { type Way, screenCanAskAgain } from '@/commons/links/screenCanAskAgain'
import { rootVm } from '@/commons/session/setVm'
import { loadTexts, texts } from '@/i18n'
import { latest } from '../latest'
import { masked } from '../masked'
import { type Id, listOf, sameId } from '../records'
import { staying } from '../staying'
import type { Context } from '../types'
import type { ClassState } from './class'
import { type ClassRoles, isTraineeIn, rolesIn } from './classRoles'
import type { ClassStudent } from './types'

type ClassContext = Context<ClassState>

interface ClassKey extends Way {
  id: Id
  /** The caller knows the member as one who heads the class, or teaches in it. */
  isTeacher?: boolean
  isLecturer?: boolean
  /** The member has scanned the code of the class itself. */
  isByCode?: boolean
}

const isAccepted = (student: ClassStudent | null | undefined) => student?.status === 2

async function rolesOf(
  { dispatch }: ClassContext,
  key: ClassKey,
): Promise<ClassRoles & { heads: boolean; teaches: boolean }> {
  const [{ classStudent }, teachers, lecturers] = await Promise.all([
    dispatch('student_plusCheck', { classId: key.id }),
    dispatch('teacherCheck', { key }).then(listOf<Id>),
    dispatch('lecturerCheck', { key }).then(listOf<Id>),
  ])
  const isStudent = isAccepted(classStudent)
  const { isTeacher = false, isLecturer = false } = key
  // Of whoever isn't known yet nobody can say that they don't head the class, unless the caller knows their role.
  const own = isStudent || isTeacher || isLecturer ? '' : await knownMemberId()
  const isIn = (ids: Id[]) => ids.some((id) => sameId(id, own))
  const heads = isIn(teachers)
  const teaches = isIn(lecturers)
  return {
    is_student: isStudent,
    heads,
    teaches,
    is_c_teacher: !isStudent && isTeacher,
    is_lecturer: !isStudent && isLecturer,
    is_c_teacher_role: isTeacher || (!isStudent && heads && !isLecturer),
    is_lecturer_role: isLecturer || (!isStudent && teaches && !isTeacher),
  }
}

/** The one way into a class: to its own page, to the enrolment, or to the word that it is too early. */
export async function before_goto_class(
  context: ClassContext,
  { key }: { key: ClassKey },
): Promise<void> {
  const isLatest = latest('class entry')
  const isHere = staying()
  // Whoever has gone on meanwhile, perhaps into an exam, stays there.
  const isWanted = () => isLatest() && isHere()
  const classId = encodeURIComponent(key.id)
  const open = (path: string, query = '') => rootVm.$router.push(path + classId + query)
  try {
    await masked(context, async () => {
      await loadTexts()
      const { heads, teaches, ...roles } = await rolesOf(context, key)
      if (!isWanted()) return
      context.commit('SET_CLASS_ROLES', { id: key.id, ...roles })
      // Neither a link nor a list can say who comes.
      if (roles.is_student || heads || teaches || key.isTeacher || key.isLecturer)
        return void (await open('/classdetails/'))
      const { classStudent, registerStartTime, currentTime } = await context.dispatch(
        'frontCheck',
        { classId: key.id },
      )
      if (!isWanted()) return
      if (isAccepted(classStudent)) return void (await open('/classdetails/'))
      if (registerStartTime && Number(currentTime) < Number(registerStartTime)) {
        const { signupTimeNotStart: message, sureText: confirm } = texts.trainStrings.classAction
        void messageBox({ message, confirm })
        return
      }
      await open('/class/signup/', key.isByCode ? '?from=code' : '')
    })
  } catch (failure) {
    if (!isWanted()) return
    if (screenCanAskAgain(failure, key)) throw failure
    await sayFailure(failure)
  }
}

/**
 * Where a class was opened without the gate, or its page was loaded anew, nobody has said in which role: then
 * the class's own lists decide. Resolves with whether the member is a trainee.
 */
export async function readClassRoles(context: ClassContext, id: Id): Promise<boolean> {
  const { heads, teaches, ...roles } = await rolesOf(context, { id })
  const { is_student } = roles
  const said = rolesIn(context.state, id)
  const isSaid = said.is_c_teacher || said.is_lecturer
  if (is_student || !isSaid)
    context.commit('SET_CLASS_ROLES', {
      id,
      ...roles,
      is_c_teacher: !is_student && heads,
      is_lecturer: !is_student && teaches,
    })
  return is_student
}

/** Whether the member heads the class or teaches in it, and is no trainee of it. */
export async function isClassStaff(context: ClassContext, id: Id): Promise<boolean> {
  if (!sameId(context.state.rolesOf, id)) await readClassRoles(context, id)
  return isTraineeIn(context.state, id) === false
}

/** Tells whoever teaches in the class or heads it why its activities don't open. */
function sayRole(roles: ClassRoles): void {
  const { isLecturer, lecturer, teacher } = texts.trainStrings.common
  const said = [roles.is_lecturer_role && lecturer, roles.is_c_teacher_role && teacher]
  for (const role of said) if (role) void toast(isLecturer.replace('{0}', role))
}

/** To be asked wherever an activity of a class opens, whichever list or tile led there. The member is told why not. */
export async function mayTakePart(context: ClassContext, id: Id): Promise<boolean> {
  const isHere = staying()
  try {
    const isStaff = await isClassStaff(context, id)
    if (!isHere()) return false
    if (isStaff) sayRole(rolesIn(context.state, id))
    return !isStaff
  } catch (failure) {
    if (isHere()) void sayFailure(failure)
    return false
  }
}
