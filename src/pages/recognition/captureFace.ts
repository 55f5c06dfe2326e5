import { askPlugin } from '@/commons/plugin/askPlugin'

/** Resolves with the capture, or with nothing when it failed or the member turned back. */
export const captureFace = (
  operation: 'faceDetectLogin' | 'faceDetectRegister',
): Promise<string | undefined> => askPlugin(operation).catch(() => undefined)
