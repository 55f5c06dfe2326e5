import { messageBox, toast } from '@/commons/screen/feedback'
import { saveInBrowser } from '@/components/documents/storedFile'
import { useSending } from '@/components/form/useSending'
import { texts } from '@/i18n'
import type { KnowledgeItem } from '@/store/knowledge/types'
import { store } from '@/store/store'
import { useKnowledgeFile } from './useKnowledgeFile'

/** Downloads an item: paid for once, and free from then on. */
export function useKnowledgeDownload(item: () => KnowledgeItem) {
  const { hasFiles, queued, getFile, fits, isThere, fetchFile } = useKnowledgeFile(item)
  const { send } = useSending()

  /** False when the member can't or doesn't want to pay. */
  async function pay(): Promise<boolean> {
    const { id } = item()
    if (Number(await store.dispatch('getJudgeDownload', id)) > 0) return true
    // It may have changed since the document was opened.
    const { integral: price = 0 } = await store.dispatch('getKnowledgeInfo', id)
    const words = texts.knowledgeStrings
    if (price > 0) {
      const { totalScore } = await store.dispatch('getKnowledgeGrade')
      if (totalScore < price) {
        void toast(words.knowledgeMsg1)
        return false
      }
      const answer = await messageBox({
        message: words.knowledgeMsg2 + price + words.knowledgeMsg3,
        confirm: words.knowledgeConfirm,
        cancel: words.knewledgeCancel,
      })
      if (answer !== 'confirm') return false
    }
    await store.dispatch('setKnowledgeDownCount', id)
    return true
  }

  async function download(): Promise<void> {
    if (await isThere()) return toast(texts.knowledgeStrings.knowledgeMsg4)
    const file = await getFile()
    if (hasFiles() && !(await fits(file))) {
      return toast(texts.commonsStrings.settingsdownloadFail)
    }
    // What waits in the queue was paid for, or fetched to be read.
    const goesOn = Boolean(queued.value)
    if (!goesOn && !(await pay())) return
    if (!hasFiles()) return saveInBrowser(file.path, file.filename)
    const isTaken = await fetchFile(file)
    if (isTaken && goesOn) void toast(texts.commonsStrings.settingsdownloading)
  }

  return () => send(download, texts.commonsStrings.settingsdownloadFail)
}
