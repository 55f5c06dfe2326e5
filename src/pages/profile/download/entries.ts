import { downloadCourseBubbleSort } from '@/commons/download/algorithmUtils'
import { type DownloadInfo, type DownloadQueue, taskKey } from '@/commons/download/queue'
import { settings } from '@/commons/session/settings'

const { dl } = settings()

/** Sections of one course. */
export interface CourseEntry {
  /** What it is deleted by. */
  key: string
  parentId: string
  parentName: string
  cover: string
  section: DownloadInfo[]
}

export interface FileEntry {
  key: string
  info: DownloadInfo
}

export const isFinished = ({ status }: DownloadInfo): boolean => status === dl.finish
export const isRunning = ({ status }: DownloadInfo): boolean => status === dl.doing

/** Courses and single files of one tab in the order they were asked for; the sections of a course in its own. */
export function entriesOf(
  queue: DownloadQueue,
  finished: boolean,
): { courses: CourseEntry[]; files: FileEntry[] } {
  const tasks = Object.values(queue).filter((task) => isFinished(task) === finished)
  const courses = new Map<string, CourseEntry>()
  const files: FileEntry[] = []
  for (const task of tasks) {
    const { type, parentId, parentName, cover } = task
    if (type !== dl.dlcourse) {
      files.push({ key: taskKey(task), info: task })
      continue
    }
    const key = type + parentId
    const known = courses.get(key) ?? { key, parentId, parentName, cover, section: [] }
    courses.set(key, { ...known, section: downloadCourseBubbleSort([...known.section, task]) })
  }
  return { courses: [...courses.values()], files }
}

/** Of the task that it belongs to: what is on the phone, never more than the whole. */
export const shareOf = ({ progress, total }: DownloadInfo): number =>
  total > 0 ? Math.min(progress / total, 1) : 0

const megabytes = (bytes: number) => `${(bytes / 1_048_576).toFixed(bytes < 1_048_576 ? 2 : 1)}M`

/** Nothing before the size is known. */
export const sizeText = ({ progress, total }: DownloadInfo): string =>
  !total && !progress
    ? ''
    : `${megabytes(total ? Math.min(progress, total) : progress)}/${megabytes(total || progress)}`

export const speedText = (bytes: number): string =>
  bytes >= 1_048_576 ? `${(bytes / 1_048_576).toFixed(1)}M/s` : `${Math.round(bytes / 1024)}K/s`
