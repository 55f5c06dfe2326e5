import {
  type DownloadInfo,
  type DownloadQueue,
  getDBDownloadInfo,
  isFileOf,
  persisnceDownloadInfo,
  setUnasked,
  taskKey,
} from '@/commons/download/queue'
import { settings } from '@/commons/session/settings'
import type { FileTransfer } from '@/platform/shell'
import { lazily } from '../lazily'

const { dl } = settings()

const state = {
  /** In the order in which the files were asked for. */
  downloadListInfo: {} as DownloadQueue,
  /** The transfer of the task that is under way; no other task has one. */
  downloaderList: {} as Record<string, FileTransfer | null>,
  /** The device is transferring a file. */
  downLoadingStatus: false,
  /** Transfers ask about mobile data first. */
  singleDownload: true,
  /** Flips at every change of the queue. */
  downStatusFlag: false,
  /** Flips at every change of the selection. */
  deleteStatusFlag: false,
  /** What is selected for deletion: tasks by their key, whole courses as "course" and their id. */
  deleteList: {} as Record<string, string>,
  allYesFlag: false,
  allNotFlag: false,
  /** The task that failed last, until it is tried again. */
  failedkey: '' as { key: string } | '',
  /** The task that finished last. */
  curTaskID: '',
  /** What one screen leaves for another. */
  offInfoParam: '' as unknown,
  /** The open tab of the downloads screen. */
  curSelTab: undefined as unknown,
}
export type DownloadState = typeof state

function changed(download: DownloadState): void {
  download.downStatusFlag = !download.downStatusFlag
  persisnceDownloadInfo(download.downloadListInfo)
}

function findTask(download: DownloadState, key: string): DownloadInfo | undefined {
  const task = download.downloadListInfo[key]
  if (!task) console.warn('there is no the download info')
  return task
}

/** Ends the task's transfer, if it has one. What the transfer still reports is nobody's. */
function release(download: DownloadState, key: string): void {
  const transfer = download.downloaderList[key]
  if (!transfer) return
  download.downloaderList[key] = null
  download.downLoadingStatus = false
  setUnasked(false)
  transfer.abort()
}

/** The tasks behind a selected key: one file, or all sections of a course. */
function selected({ downloadListInfo: queue }: DownloadState, key: string): DownloadInfo[] {
  const task = queue[key]
  if (task && task.type !== dl.dlcourse) return [task]
  const isSameCourse = ({ type, parentId }: DownloadInfo) =>
    type === dl.dlcourse && (task ? parentId === task.parentId : type + parentId === key)
  return Object.values(queue).filter(isSameCourse)
}

export const download = {
  state,
  mutations: {
    GET_DB_INFO(download: DownloadState, queue: DownloadQueue | undefined) {
      if (!queue) return
      for (const key of Object.keys(download.downloaderList)) release(download, key)
      const tasks = Object.entries(queue).filter(([, task]) => task)
      for (const [, task] of tasks) if (task.status === dl.doing) task.status = dl.waiting
      download.downloadListInfo = Object.fromEntries(tasks)
      download.downStatusFlag = !download.downStatusFlag
    },
    SEL_TAB(download: DownloadState, tab: unknown) {
      download.curSelTab = tab
    },
    SET_LOADER_DL_STATUS(download: DownloadState, running: boolean) {
      download.downLoadingStatus = running
    },
    ADD_DOWNLOAD_INFO(
      download: DownloadState,
      { section, fileTransfer }: { section: DownloadInfo; fileTransfer: FileTransfer | null },
    ) {
      const key = taskKey(section)
      const known = download.downloadListInfo[key]
      if (!known || !isFileOf(known, section.resourceId)) download.downloadListInfo[key] = section
      delete download.downloadListInfo[key]!.isFailed
      download.downloaderList[key] = fileTransfer
      if (download.failedkey && download.failedkey.key === key) download.failedkey = ''
      changed(download)
    },
    /** Writes down from which byte a transfer goes on, and of which file. */
    SET_DOWNLOAD_START(
      download: DownloadState,
      { key, ...found }: { key: string } & Pick<DownloadInfo, 'start' | 'total' | 'version'>,
    ) {
      const task = findTask(download, key)
      if (!task) return
      Object.assign(task, found, { progress: found.start })
      changed(download)
    },
    UPDATE_DOWNLOAD_PROGRESS(
      download: DownloadState,
      { key, progress }: { key: string; progress: number },
    ) {
      const task = findTask(download, key)
      if (!task) return
      task.progress = task.start + progress
      task.status = dl.doing
      persisnceDownloadInfo(download.downloadListInfo)
    },
    UPDATE_DOWNLOAD_STATUS(
      download: DownloadState,
      { key, status }: { key: string; status: DownloadInfo['status'] },
    ) {
      const task = findTask(download, key)
      if (!task) return
      task.status = status
      if (status === dl.finish) {
        download.curTaskID = key
        download.downloaderList[key] = null
      }
      changed(download)
    },
    /** Pauses a task. Its bytes stay for the next start. */
    REMOVE_DOWNLOADER(download: DownloadState, key: string) {
      if (!download.downloaderList[key]) {
        console.warn('there is no the downloader')
        return
      }
      const task = findTask(download, key)
      if (!task) return
      release(download, key)
      task.status = dl.waiting
      task.start = task.progress
      changed(download)
    },
    ADD_DELETE_INFO(download: DownloadState, key: string) {
      download.deleteList[key] = key
      download.deleteStatusFlag = !download.deleteStatusFlag
      download.allNotFlag = false
    },
    REMOVE_DELETE_INFO(download: DownloadState, key: string) {
      delete download.deleteList[key]
      download.deleteStatusFlag = !download.deleteStatusFlag
      download.allYesFlag = false
    },
    /** Deletes what is selected, with its files. */
    REMOVE_ALL_INFO(download: DownloadState) {
      const keys = Object.keys(download.deleteList)
      const tasks = [...new Set(keys.flatMap((key) => selected(download, key)))]
      for (const task of tasks) {
        const key = taskKey(task)
        release(download, key)
        delete download.downloaderList[key]
        delete download.downloadListInfo[key]
      }
      download.deleteList = {}
      download.deleteStatusFlag = !download.deleteStatusFlag
      changed(download)
      void import('@/commons/download/downloadManager').then(({ forget }) => tasks.forEach(forget))
    },
    DOWN_LOAD_FAILED(download: DownloadState, failed: { key: string }) {
      download.failedkey = failed
      const task = findTask(download, failed.key)
      if (!task) return
      task.isFailed = true
      changed(download)
    },
    /** A reset of the whole store doesn't touch the files on the device. */
    REPLACE_STATE() {
      getDBDownloadInfo()
    },
    OFF_INFO_PARAM(download: DownloadState, param: unknown) {
      download.offInfoParam = param
    },
  },
  actions: lazily(() => import('./downloadActions'), {
    startDownload: 0,
    resumeDownload: 0,
    pauseDownload: 0,
    startAllDownload: 0,
    pauseAllDownload: 0,
    autoStartNextTask: 0,
    insertOffInfo: 0,
    addOffStudyTime: 0,
    deleteOffInfo: 0,
  }),
}
