import {
  type DownloadInfo,
  type DownloadKind,
  isFileOf,
  ownerId,
  setUnasked,
  taskKey,
  unfinished,
} from '@/commons/download/queue'
import { downloader, startDownload as enqueue } from '@/commons/download/downloadManager'
import { toast } from '@/commons/screen/feedback'
import { memberKnown } from '@/commons/session/memberKnown'
import { settings } from '@/commons/session/settings'
import type { OffcsReport } from '@/dao/study/course/offcsRecord'
import { loadTexts, texts } from '@/i18n'
import type { Context } from '../types'
import type { DownloadState } from './download'

const { dl } = settings()

type DownloadContext = Context<DownloadState>

/** A file as screens know it. `id` and `resourceId` stand in for a missing `parentId` and `childId`. */
export type DownSection = Pick<DownloadInfo, 'url'> & Partial<DownloadInfo> & { id?: string }

/** Resolves with false when the file didn't get into the queue: refused by the member or impossible. */
export async function startDownload(
  { state }: DownloadContext,
  { downSection, type }: { downSection: DownSection; type: DownloadKind },
): Promise<boolean> {
  // Without an owner it would be gone from the queue as soon as there is one.
  await memberKnown()
  const { id = '', resourceId = '' } = downSection
  const task: DownloadInfo = {
    userId: ownerId(),
    parentId: downSection.parentId || id,
    parentName: downSection.parentName ?? '',
    cover: downSection.cover ?? '',
    type,
    childId: downSection.childId || resourceId,
    childName: downSection.childName ?? '',
    url: downSection.url,
    extention: downSection.extention ?? '',
    total: Number(downSection.total) || 0,
    progress: 0,
    start: 0,
    status: dl.waiting,
    resourceId,
    index: downSection.index ?? 0,
  }
  const known = state.downloadListInfo[taskKey(task)]
  return (known && isFileOf(known, resourceId)) || enqueue(task)
}

/**
 * Resolves with false when the member doesn't want to spend mobile data on it. A finished file is fetched anew
 * where the phone has cleared it away.
 */
export async function resumeDownload(
  { state, commit }: DownloadContext,
  { key }: { key: string },
): Promise<boolean> {
  const task = state.downloadListInfo[key]
  if (!task) return false
  if (task.status === dl.finish) {
    const { total, version = '' } = task
    commit('SET_DOWNLOAD_START', { key, start: 0, total, version })
    commit('UPDATE_DOWNLOAD_STATUS', { key, status: dl.waiting })
  }
  return downloader(task)
}

export async function pauseDownload(
  { commit }: DownloadContext,
  { key }: { key: string },
): Promise<void> {
  commit('REMOVE_DOWNLOADER', key)
}

/** Starts the first unfinished task; the others follow one by one, also those that failed before. */
export async function startAllDownload({ state, commit }: DownloadContext): Promise<void> {
  for (const section of Object.values(state.downloadListInfo).filter(({ isFailed }) => isFailed))
    commit('ADD_DOWNLOAD_INFO', { section, fileTransfer: null })
  const [task] = unfinished(state.downloadListInfo)
  if (task) await downloader(task)
}

export async function pauseAllDownload({ state, commit }: DownloadContext): Promise<void> {
  const running = Object.keys(state.downloaderList).filter((key) => state.downloaderList[key])
  for (const key of running) commit('REMOVE_DOWNLOADER', key)
  if (running.length) return
  await loadTexts()
  await toast(texts.profileStrings.dlAllPaused)
}

/** After a finished transfer. The member has agreed to the first of them, so this one doesn't ask. */
export async function autoStartNextTask({ state }: DownloadContext): Promise<void> {
  const [task] = unfinished(state.downloadListInfo)
  setUnasked(Boolean(task))
  if (task) await downloader(task)
}

interface OffInfo<Info> {
  offInfo: Info
  userId: string
  type: DownloadKind
}

const offcs = async () => (await import('@/dao/study/course/OffCSDao')).OffCSDao

export async function insertOffInfo(
  _context: DownloadContext,
  { offInfo, userId, type }: OffInfo<OffcsReport>,
): Promise<void> {
  if (type === dl.dlcourse) await (await offcs()).insertOffcsInfo(offInfo, userId)
}

/** Study time that a player measured without a network; it counts at the next upload. */
export async function addOffStudyTime(
  _context: DownloadContext,
  { offInfo, userId, type }: OffInfo<OffcsReport>,
): Promise<void> {
  if (type === dl.dlcourse) await (await offcs()).addStudyTime(offInfo, userId)
}

export async function deleteOffInfo(
  _context: DownloadContext,
  { offInfo, userId, type }: OffInfo<{ id: string }>,
): Promise<void> {
  if (type === dl.dlcourse) await (await offcs()).deleteOffcsInfo(offInfo, userId)
}
