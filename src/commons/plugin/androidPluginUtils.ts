import { type Answered, attempt, requiredObject, whenDeviceReady } from '@/platform/shell'

const log = (error: unknown) => console.warn('exec:', error)

/** Calls one of Android's native services, as soon as the native side is ready. */
export function exec(
  service: string,
  action: string,
  args: readonly unknown[] = [],
  success: Answered = () => {},
  failure: Answered = () => {},
): void {
  // The call may wait, and the caller may go on to use its list for the next one.
  const sent = [...args]
  const call = () => requiredObject('NativeBridge').exec(service, action, sent, success, failure)
  whenDeviceReady(() => attempt(call, log))
}
