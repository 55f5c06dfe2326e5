import { type Id, sameId } from '../records'
import type { ClassState } from './class'

/** In which role the member is in a class. Whoever is no trainee can't open its activities. */
export interface ClassRoles {
  is_lecturer: boolean
  is_lecturer_role: boolean
  is_c_teacher: boolean
  is_c_teacher_role: boolean
  /** Known as a trainee. */
  is_student: boolean
}

export const nobody: ClassRoles = {
  is_lecturer: false,
  is_lecturer_role: false,
  is_c_teacher: false,
  is_c_teacher_role: false,
  is_student: false,
}

/** The roles of the member in one class; what is known of another one says nothing about it. */
export const rolesIn = (classes: ClassState, id: Id): ClassRoles =>
  sameId(classes.rolesOf, id) ? classes : nobody

/** Whether the member is a trainee of the class. Nothing until it is known: they may just have joined. */
export function isTraineeIn(classes: ClassState, id: Id): boolean | undefined {
  const { is_student, is_c_teacher, is_lecturer } = rolesIn(classes, id)
  if (is_student) return true
  return is_c_teacher || is_lecturer ? false : undefined
}
