/*
 * Shows the storage message when keeping first fails; a success in between lets the next failure
 * show it again.
 */
import { loadTexts, texts } from '@/i18n'
import { toast } from '../screen/feedback'

let isRoomMissing = false

/** Once, not at every letter. */
export function tellOfRoom(isKept: boolean): void {
  const isNews = !isKept && !isRoomMissing
  isRoomMissing = !isKept
  if (!isNews) return
  void loadTexts()
    .then(() => toast(texts.sharedStrings.storageFull, 4000))
    .catch(() => {})
}
