import { onActivated, onBeforeUnmount, onDeactivated, onMounted } from 'vue'
import { accessToken, storedToken } from '@/commons/session/session'
import type { Id } from '@/store/records'
import { connect, disconnect } from './course-websocket'

/** The line on which the back end tells that the member studies elsewhere as well. */
export function useCourseSocket(courseId: Id, multipleClientStudy: () => void): () => void {
  const callbacks = { otherClientStudy() {}, multipleClientStudy, timeExpand() {} }
  const listen = () =>
    connect({ auth: accessToken(storedToken()), id: String(courseId) }, callbacks)
  const leave = () => disconnect(callbacks)
  onMounted(listen)
  onActivated(listen)
  onDeactivated(leave)
  onBeforeUnmount(leave)
  return listen
}
