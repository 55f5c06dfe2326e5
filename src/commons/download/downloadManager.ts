import { type UseStore, createStore } from 'idb-keyval'
import { markRaw, shallowRef, watch } from 'vue'
import type { TransferFailure } from '@/platform/shell'
import {
  type DownloadInfo,
  goesOnUnasked,
  isFileOf,
  isOwners,
  mayBeginLater,
  setUnasked,
  taskKey,
  unfinished,
} from './queue'
import { deleteDownloadFile, getDownloadPath, hasFiles } from './files'
import { isBusy, resume, transfer } from './transfer'
import { storedAddress } from '../addresses/storedAddress'
import { type BoxAnswer, messageBox, toast } from '../screen/feedback'
import { mediaAddress } from './mediaAddress'
import { checkConnectNetwork } from '../device/instanceManager'
import { downloadsOnMobileData } from '../storage/memberSettings'
import { startPlugin } from '../plugin/plugins'
import { settings } from '../session/settings'
import { rootVm } from '../session/setVm'
import { texts } from '@/i18n'

export { getDownloadPath, deleteDownloadFile, getLocalDirectorySize, openLocalFile } from './files'
export { getDBDownloadInfo, persisnceDownloadInfo } from './queue'
export { simpleDownload } from './simpleDownload'

const { dl } = settings()

/** A key-value store of a screen's own. Each is a database: one can't take up further stores later. */
export const downloadInstance = (name: string): UseStore => createStore(`my-download-${name}`, name)

const queue = () => rootVm.$store.state.download

watch(
  () => rootVm.isWifiNetwork,
  (isWifi) => {
    if (isWifi) return
    setUnasked(false)
    const isTransferring = Object.values(queue().downloaderList).some(Boolean)
    if (isTransferring) void rootVm.$store.dispatch('pauseAllDownload')
  },
)

/** Takes a file into the queue and starts it if none is under way. False when that was refused. */
export async function startDownload(task: DownloadInfo): Promise<boolean> {
  if (!hasFiles()) return false
  const start = queue().singleDownload ? downloader : multiDownloader
  const isTaken = await start({ ...task, url: mediaAddress(task.url) })
  if (isTaken && task.type !== dl.dlcourse) void toast(texts.commonsStrings.settingsdownloaded, 500)
  return isTaken
}

/**
 * Files are named by the end of their address; two that share a name would resume into each other. Two tasks
 * can share one file: it is fetched once.
 */
export function isPathFree(
  task: Pick<DownloadInfo, 'url' | 'userId' | 'type' | 'parentId' | 'childId'>,
): boolean {
  const path = getDownloadPath(task)
  const name = path.slice(path.lastIndexOf('/') + 1)
  const others = Object.entries(queue().downloadListInfo).filter(([key]) => key !== taskKey(task))
  return (
    !/^\.*$/.test(name) &&
    others.every(([, other]) => other.url === task.url || getDownloadPath(other) !== path)
  )
}

/** Starts a task of the queue, after a question where it would cost mobile data. */
export async function downloader(task: DownloadInfo): Promise<boolean> {
  const answer = await mayTransfer()
  if (answer === 'confirm') return multiDownloader(task)
  // The screen of a book has nothing else to show. Whoever closed the question by Back has left it.
  const isBook = task.type === dl.dlknowledge && task.extention.toLowerCase() === 'epub'
  if (answer === 'cancel' && isBook && isOnScreen(task)) rootVm.$router.back()
  return false
}

function isOnScreen({ parentId }: DownloadInfo): boolean {
  const { name, params } = rootVm.$router.currentRoute.value
  return name === 'knowledge-detail-index' && params.id === String(parentId)
}

let question: Promise<BoxAnswer> | undefined

/** Many files may be asked for at once; one answer serves them all. */
async function mayTransfer(): Promise<BoxAnswer> {
  // Its event may still be on its way.
  checkConnectNetwork()
  if (rootVm.isWifiNetwork || downloadsOnMobileData() || goesOnUnasked()) return 'confirm'
  question ??= messageBox({
    title: '温馨提示',
    message: '当前为3G/4G网络，是否确认下载？',
    confirm: '确认',
    cancel: '取消',
  }).finally(() => {
    question = undefined
  })
  return question
}

/** Starts a task whatever the network. While another one is under way, it waits in the queue. */
export async function multiDownloader(task: DownloadInfo): Promise<boolean> {
  const { $store } = rootVm
  const key = taskKey(task)
  const isRunning = Boolean(queue().downloaderList[key])
  if (isRunning) return true
  // The member who asked may have signed out in the meantime.
  if (!isOwners(task)) return false
  if (!isPathFree(task)) {
    void toast('下载失败')
    return false
  }
  const known = queue().downloadListInfo[key]
  const isIdle = !isBusy()
  $store.commit('ADD_DOWNLOAD_INFO', {
    section: { ...task, status: dl.waiting },
    fileTransfer: null,
  })
  if (known && !isFileOf(known, task.resourceId)) removeFile(known)
  if (isIdle) void run(key, task)
  else startAfterOther(key)
  return true
}

/** The queue goes on by itself after its own transfers, but not after a single file's. */
function startAfterOther(key: string): void {
  const isQueueRunning = Object.values(queue().downloaderList).some(Boolean)
  if (isQueueRunning) return
  const mayBegin = mayBeginLater()
  watch(
    () => queue().downLoadingStatus,
    () => {
      const task = queue().downloadListInfo[key]
      if (task && mayBegin()) void multiDownloader(task)
    },
    { once: true },
  )
}

async function run(key: string, wanted: DownloadInfo): Promise<void> {
  const { commit, dispatch } = rootVm.$store
  startPlugin('download_initFileTransfer')
  const fileTransfer = markRaw(startPlugin('download_getDownloader')!)
  commit('ADD_DOWNLOAD_INFO', { section: { ...wanted }, fileTransfer })
  commit('UPDATE_DOWNLOAD_STATUS', { key, status: dl.doing })
  // A paused or deleted task has given its transfer up, whatever that one still reports.
  const isCurrent = () => queue().downloaderList[key] === fileTransfer
  const task = queue().downloadListInfo[key]!
  try {
    await filesRemoved.value
    const url = await addressNow(task).catch(() => task.url)
    const target = { ...task, url, path: getDownloadPath(task) }
    const rest = await resume(target)
    if (!isCurrent()) return
    const { start, version } = rest
    commit('SET_DOWNLOAD_START', { key, start, version, total: rest.total || task.total })
    const progressed = (progress: number) => {
      if (isCurrent()) commit('UPDATE_DOWNLOAD_PROGRESS', { key, progress })
    }
    if (!rest.isWhole) {
      const { size } = await transfer(target, rest, ({ lengthComputable, loaded }) => {
        if (lengthComputable) progressed(loaded)
      })
      progressed(size - start)
    }
    if (!isCurrent()) return
    commit('UPDATE_DOWNLOAD_STATUS', { key, status: dl.finish })
    void dispatch('autoStartNextTask')
  } catch (error) {
    if (!isCurrent()) return
    console.warn('download failed:', error)
    commit('REMOVE_DOWNLOADER', key)
    commit('DOWN_LOAD_FAILED', { key })
    if (!CONCERNS_ALL.has((error as Partial<TransferFailure>).code ?? 0)) startNext()
  }
}

/**
 * The signature of a recording's address may have run out since it was queued. Such a one ends in "#" and the
 * file's name on the device.
 */
async function addressNow({ url, resourceId }: DownloadInfo): Promise<string> {
  const [, name] = /\.mp[34]\?.*#(.*)$/.exec(url) ?? []
  if (!name) return url
  const { files } = await rootVm.$store.dispatch('getMp4FileInfo', resourceId)
  return `${mediaAddress(storedAddress(files[0]!.path))}#${name}`
}

/** Codes of failures that the next file would meet as well: no network, an end by hand, no room. */
const CONCERNS_ALL = new Set([3, 4, 5])

/** A file that the server refuses, or keeps silent about, must not hold up the others. */
function startNext(): void {
  const [next] = unfinished(queue().downloadListInfo)
  if (next && !next.isFailed) void multiDownloader(next)
}

/** Until the files of deleted downloads have left the phone. */
export const filesRemoved = shallowRef<Promise<unknown>>(Promise.resolve())

/** Clears up behind a task that was deleted from the queue. */
export function forget(task: DownloadInfo): void {
  removeFile(task)
  forgetStudy(task.childId, task.userId).catch(console.warn)
}

function removeFile({ url, userId }: DownloadInfo): void {
  const isShared = Object.values(queue().downloadListInfo).some((other) => other.url === url)
  if (isShared) return
  filesRemoved.value = filesRemoved.value.then(() => deleteDownloadFile(url, userId))
}

/** Study that the back end hasn't counted yet outlives the download; its upload removes it. */
async function forgetStudy(id: string, userId: string): Promise<void> {
  const { OffCSDao } = await import('@/dao/study/course/OffCSDao')
  const record = OffCSDao.dbAccessAdapter(await OffCSDao.selectOffcsInfo({ id }, userId))
  if (record && !record.studyTime) await OffCSDao.deleteOffcsInfo({ id }, userId)
}
