/*
 * Lets a member who was asked to nominate people for a class see that nomination, add nominees and
 * take them away. The handlers reach it through nominationOf, which checks whose it is, and
 * changes go through openNomination, which also checks that it is still open. They get the stored
 * object itself, so a push or splice on its students is the change in state. The picker reads the
 * same students to mark who is taken, and draws its people and departments from people.ts.
 */
import { type MemberAsk, type Route, Fault, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { company, peopleOf, personOf, unitOf } from './people'
import { type Nomination, classOf, codes, idsIn, refuse } from './records'

function nominationOf({ state, params, member: who }: MemberAsk): Nomination {
  // An unknown id and somebody else's nomination are refused with different codes, so the search
  // goes by id first and the owner is compared afterwards.
  const found = state.train.nominations.find(({ id }) => id === params.id)
  if (!found) throw refuse(codes.nominationUnknown)
  if (found.memberId !== who.id) throw refuse(codes.nominatorRemoved)
  return found
}

function openNomination(ask: MemberAsk): Nomination {
  const found = nominationOf(ask)
  // Status 2 closes a nomination even before its end. At exactly endTime it is still open.
  if (found.status === 2 || ask.now > found.endTime) throw refuse(codes.nominationOver)
  return found
}

/** As the member's to-dos and the class list it. */
export const summary = (ask: MemberAsk, { students, memberId: _, ...one }: Nomination) => {
  // Instead of the list of students only their number goes out, as reportNumFinish, and the
  // memberId is dropped.
  const { id, className } = classOf(ask, one.classId)
  return { ...one, reportNumFinish: students.length, classInfo: { id, className } }
}

function details(ask: MemberAsk) {
  const one = nominationOf(ask)
  const { id, className, organization, startTime, endTime, trainPlace } = classOf(ask, one.classId)
  // The summary has to be spread first: its short classInfo is then replaced by the fuller one
  // below.
  return {
    ...summary(ask, one),
    classInfo: {
      id,
      className,
      organization,
      implementOrganization: { name: '学习发展部' },
      categoryName: '专业技能',
      startTime,
      endTime,
      trainPlace,
    },
    students: one.students.map(({ id: studentId, memberId }) => {
      const { fullName, headPortraitPath } = personOf(ask, memberId)
      return { id: studentId, member: { id: memberId, fullName, headPortraitPath } }
    }),
  }
}

/** `memberIds`, joined by commas, are added to those who stand there. */
function add(ask: MemberAsk) {
  const one = openNomination(ask)
  if (!ask.body.memberIds) throw refuse(codes.nomineeMissing)
  // Those who stand there already are dropped before counting, so sending them again costs
  // nothing. With 3 nominees, a reportNum of 5 and three ids of which one is known, 3 + 2 = 5
  // still passes.
  const added = idsIn(ask.body.memberIds).filter(
    (id) => !one.students.some(({ memberId }) => memberId === id),
  )
  // Checked before the first push, so a request over the quota adds nobody rather than some.
  if (one.students.length + added.length > one.reportNum) throw refuse(codes.quotaExceeded)
  for (const memberId of added) one.students.push({ id: `nominee-${one.id}-${memberId}`, memberId })
  // The picker looks only at nominations with this status, so without it the new nominees could be
  // picked again.
  one.status = 1
  return {}
}

function remove(ask: MemberAsk) {
  if (Object.keys(ask.body).length) throw new Fault('a body where the query names the nominee')
  const one = openNomination(ask)
  // This is the id of the entry, such as nominee-…, and not the memberId of the person.
  const { studentId } = required(ask.query, 'id', 'studentId')
  const place = one.students.findIndex(({ id }) => id === studentId)
  if (place < 0) throw refuse(codes.noTrainee)
  one.students.splice(place, 1)
  return {}
}

/** Whoever is nominated already can't be picked: `initial`. */
function picker(ask: MemberAsk) {
  const { organizationId } = required(ask.query, 'organizationId', 'page', 'pageSize')
  const { fullName = '' } = ask.query
  // Looks through all nominations of this member with status 1, not just those for one class.
  const nominated = ask.state.train.nominations
    .filter(({ memberId, status }) => memberId === ask.member.id && status === 1)
    .flatMap(({ students }) => students)
  // A name of blanks becomes empty here, which makes peopleOf stay within the one department.
  const found = peopleOf(ask, organizationId, fullName.trim())
  return paged(
    found.map(({ id, fullName: shown, name, headPortraitPath }) => ({
      id,
      fullName: shown,
      name,
      memberDetail: { headPortraitPath },
      initial: nominated.some(({ memberId }) => memberId === id),
    })),
    ask.query,
  )
}

const api = '/api/v1'

export const nominationRoutes: Route[] = [
  member('GET', `${api}/training/class-student-report/:id`, details),
  member('PUT', `${api}/training/class-student-report/:id`, add),
  member('DELETE', `${api}/training/class-student-report/:id`, remove),
  member('GET', `${api}/human/member/members-picker-for-train`, picker),
  member('GET', `${api}/human/member/getPositionByMemberId`, (ask) =>
    idsIn(ask.query.memberIds).map((id) => ({
      memberId: id,
      majoyPosition: { job: { name: personOf(ask, id).jobName } },
    })),
  ),
  member('GET', `${api}/system/organization/company-orgs`, ({ query }) => {
    const { organizationId } = required(query, 'rootId', 'organizationId')
    // An unknown department falls back to the whole group. Only one level of children is sent, so
    // deeper ones take another request.
    const found = unitOf(organizationId) ?? company
    return {
      id: found.id,
      name: found.name,
      children: found.children.map(({ id, name }) => ({ id, name })),
    }
  }),
]
