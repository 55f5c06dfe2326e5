import { startPlugin } from '@/commons/plugin/plugins'
import { isBrowser } from '@/commons/utils/env'
import { attempt, nativeObject } from '@/platform/shell'

/** Only the app's native side has a face capture. */
export const canCapture = () => !isBrowser && nativeObject('NativeBridge') !== undefined

/** Resolves with the capture, or with nothing when it failed or the member turned back. */
export function captureFace(
  operation: 'faceDetectLogin' | 'faceDetectRegister',
): Promise<string | undefined> {
  return new Promise((resolve) => {
    const failed = () => resolve(undefined)
    attempt(
      () =>
        startPlugin(operation, {
          androidSuc: resolve,
          iosSuc: resolve,
          androidFailed: failed,
          iosFailed: failed,
        }),
      failed,
    )
  })
}
