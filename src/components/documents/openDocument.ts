import { startPlugin } from '@/commons/plugin/plugins'

/** Hands a file on the device to the phone's reader for its kind. */
export function openDocument(path: string, extension = ''): void {
  if (extension.toLowerCase() === 'epub') {
    startPlugin('openEpub', { androidParams: [path], iosParams: [path] })
    return
  }
  const type = extension.toLowerCase() === 'pdf' ? 'application/pdf' : ''
  startPlugin('openPDF', { androidParams: [path], iosParams: [path, type] })
}
