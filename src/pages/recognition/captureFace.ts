import { askPlugin } from '@/commons/plugin/askPlugin'
import { isBrowser } from '@/platform/env'
import { nativeObject } from '@/platform/shell'

/** Error code of a face that the back end has no member for. */
export const FACE_UNKNOWN = '90138'

/** Only the app's native side has a face capture. */
export const canCapture = () => !isBrowser && nativeObject('NativeBridge') !== undefined

/** Resolves with the capture, or with nothing when it failed or the member turned back. */
export const captureFace = (
  operation: 'faceDetectLogin' | 'faceDetectRegister',
): Promise<string | undefined> => askPlugin(operation).catch(() => undefined)
