import { createMembers } from '../company/members'
import type { Purse } from '../engagement'
import { createHistory, studied } from '../records/history'

/** Credits and class hours that a member can still exchange. */
export type Units = [credits: number, hours: number]

/** Who has another amount than their courses gave: the learner had some from classes, and exchanged some. */
const OWN: Record<string, Units> = { 'member-1': [12, 36], 'member-2': [3, 0] }

const ofCourses = (courseIds: string[]): Units =>
  courseIds
    .map(studied)
    .reduce<Units>(
      ([credits, hours], one) => [credits + one.credit, hours + one.courseHour],
      [0, 0],
    )

export function createUnits(): Map<string, Units> {
  const { studies } = createHistory(Date.now())
  return new Map(
    createMembers().map(({ id }) => {
      const own = studies.filter(({ memberId, finishTime }) => memberId === id && finishTime)
      return [id, OWN[id] ?? ofCourses(own.map(({ courseId }) => courseId))]
    }),
  )
}

export const unitsOf = ({ member: { id }, state }: Purse): Units =>
  state.mall.units.get(id) ?? [0, 0]

/** Units come by learning, and go when they are exchanged. */
export function changeUnits(purse: Purse, credits: number, hours: number): void {
  const [hadCredits, hadHours] = unitsOf(purse)
  purse.state.mall.units.set(purse.member.id, [hadCredits + credits, hadHours + hours])
}
