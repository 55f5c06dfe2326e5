import { storedAddress } from '@/commons/addresses/storedAddress'
import { store } from '@/store/store'
import { isRecording } from '@/store/study/recordings'
import { type CourseSection, SectionType } from '@/store/study/types'

export interface SectionFile {
  url: string
  extention: string
  /** Bytes. */
  size: number
}

/** Whether the section can be studied from a file on the device. */
export const isCacheable = (section: CourseSection): boolean =>
  isRecording(section) || section.sectionType === SectionType.document

/** The file to study a section from without a network. */
export async function sectionFile(section: CourseSection): Promise<SectionFile> {
  const { path, size, extention } = await recordOf(section)
  const [bare = path, signature] = path.split('?')
  const type = extention || bare.split('.').pop()!
  // The device names files by the end of their address, and sections may share one.
  const name = encodeURIComponent(`${section.id}.${type}`)
  return {
    // Some signatures cover all of the query. What stands behind "#" never leaves the device.
    url: `${storedAddress(path)}${signature ? '#' : '?as='}/${name}`,
    extention: type,
    size: Number(size) || 0,
  }
}

async function recordOf(section: CourseSection) {
  const { resourceId } = section
  if (!isRecording(section)) return store.dispatch('getFileInfo', resourceId)
  const { files } = await store.dispatch('getMp4FileInfo', resourceId)
  if (!files[0]) throw new Error(`no file of ${resourceId}`)
  return files[0]
}
