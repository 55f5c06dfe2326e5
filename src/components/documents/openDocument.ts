import { startPlugin } from '@/commons/plugin/plugins'
import { toast } from '@/commons/screen/feedback'
import { loadTexts, texts } from '@/i18n'

/** Hands a file on the device to the phone's reader for its kind, and tells the member when that fails. */
export function openDocument(path: string, extension = '', onFailure = () => {}): void {
  const kind = extension.toLowerCase()
  const failed = () => {
    onFailure()
    void loadTexts().then(() => {
      const { dlOpenEpubFailed, dlBadFile } = texts.profileStrings
      return toast(kind === 'epub' ? dlOpenEpubFailed : dlBadFile)
    })
  }
  const failures = { androidFailed: failed, iosFailed: failed }
  if (kind === 'epub') {
    startPlugin('openEpub', { androidParams: [path], iosParams: [path], ...failures })
    return
  }
  const type = kind === 'pdf' ? 'application/pdf' : ''
  startPlugin('openPDF', { androidParams: [path], iosParams: [path, type], ...failures })
}
