import { sendStudy } from '../study/sendStudy'

/** Sends the study that waits on this device. Resolves once that has been tried. */
export async function uploadOfflineInfo(): Promise<void> {
  await sendStudy()
}
