import { onActivated, onBeforeUnmount, onDeactivated, onMounted } from 'vue'
import { ownToken } from '@/commons/session/ownToken'
import { accessToken } from '@/commons/session/session'
import type { Id } from '@/store/records'
import { connect, disconnect } from './course-websocket'

/** The line on which the back end tells that the member studies elsewhere as well. */
export function useCourseSocket(courseId: Id, multipleClientStudy: () => void): () => void {
  const callbacks = { otherClientStudy() {}, multipleClientStudy, timeExpand() {} }
  const listen = () => connect({ auth: accessToken(ownToken()), id: String(courseId) }, callbacks)
  const leave = () => disconnect(callbacks)
  onMounted(listen)
  onActivated(listen)
  onDeactivated(leave)
  onBeforeUnmount(leave)
  return listen
}
