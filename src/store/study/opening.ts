import { rootVm } from '@/commons/session/setVm'
import { type Id, sameId } from '../records'

const currentMember = () => rootVm.global.currentUser?.id
const session = () => rootVm.$store.state.login.authorization

/** A link's first questions leave before its member is read: until then the session tells whose they are. */
function sameMember(): () => boolean {
  const [member, own] = [currentMember(), session()]
  return () => (member === undefined ? session() === own : sameId(currentMember(), member))
}

/**
 * Marks a request for a course. The returned test is true as long as that course is the open one and
 * its member is signed in, so that a late reply can't reach another course or member.
 */
export function sameCourse(
  courseId: Id | undefined = rootVm.$store.state.study.courseInfo.id,
): () => boolean {
  const isOwn = sameMember()
  return () => sameId(rootVm.$store.state.study.courseInfo.id, courseId) && isOwn()
}

/** The same for the open subject. */
export function sameSubject(
  subjectId: Id | undefined = rootVm.$store.state.study.subjectInfo.id,
): () => boolean {
  const isOwn = sameMember()
  return () => sameId(rootVm.$store.state.study.subjectInfo.id, subjectId) && isOwn()
}
