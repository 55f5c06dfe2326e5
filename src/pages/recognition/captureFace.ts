import { askPlugin } from '@/commons/plugin/askPlugin'

/** Error code of a face that the back end has no member for. */
export const FACE_UNKNOWN = '90138'

/** Resolves with the capture, or with nothing when it failed or the member turned back. */
export const captureFace = (
  operation: 'faceDetectLogin' | 'faceDetectRegister',
): Promise<string | undefined> => askPlugin(operation).catch(() => undefined)
