import { keep, kept } from '@/platform/storage'
import { mirrorSoon } from '../storage/mirror'
import { rootVm } from '../session/setVm'
import { settings } from '../session/settings'
import { signedInMember } from '../session/signedInMember'

const { dl } = settings()

export type DownloadKind = typeof dl.dlcourse | typeof dl.dlknowledge | typeof dl.dlsubject

/** A downloaded file, or one that is on its way. */
export interface DownloadInfo {
  /** The member's folder holds the file. */
  userId: string
  /** The course; for other kinds the item itself. */
  parentId: string
  parentName: string
  cover: string
  type: DownloadKind
  /** The section; for other kinds the resource. */
  childId: string
  childName: string
  url: string
  extention: string
  /** Bytes of the whole file. */
  total: number
  /** Bytes on the device. */
  progress: number
  /** Bytes on the device when the current transfer began. */
  start: number
  status: typeof dl.doing | typeof dl.waiting | typeof dl.finish
  resourceId: string
  index: number
  /** Tells the server's present file from the one that the first bytes came from. */
  version?: string
  /** Its last transfer failed, and nobody has asked for it again. */
  isFailed?: boolean
}

/** Whose files are downloaded from now on. */
export const ownerId = (): string => signedInMember()?.id ?? ''

/** The same id may come as a number and as a text. What a visitor has downloaded names no owner. */
export const isOwners = ({ userId = '' }: Partial<DownloadInfo>): boolean =>
  String(userId) === String(ownerId())

export type DownloadQueue = Record<string, DownloadInfo>

export const taskKey = ({
  type,
  parentId,
  childId,
}: Pick<DownloadInfo, 'type' | 'parentId' | 'childId'>): string => type + parentId + childId

/** Whether a task holds what its section shows now: the organisation may have exchanged the file. */
export const isFileOf = (task: DownloadInfo, resourceId: string | number | undefined): boolean =>
  !task.resourceId || !resourceId || task.resourceId === String(resourceId)

/** In the order in which the queue takes them up: what has failed waits behind all others. */
export function unfinished(queue: DownloadQueue): DownloadInfo[] {
  const tasks = Object.values(queue).filter(({ status }) => status !== dl.finish)
  return [...tasks.filter(({ isFailed }) => !isFailed), ...tasks.filter(({ isFailed }) => isFailed)]
}

/** "false" while the queue goes on by itself: then it doesn't ask about mobile data. */
const AUTO_TIP = 'auto_data_tip'

export const goesOnUnasked = (): boolean => kept(AUTO_TIP) === false

export const setUnasked = (isUnasked: boolean): boolean => keep(AUTO_TIP, String(!isUnasked))

/** Tells later whether what waits from now on may begin by itself: not on mobile data if this is Wi-Fi. */
export function mayBeginLater(): () => boolean {
  const wasWifi = rootVm.isWifiNetwork
  return () => rootVm.isWifiNetwork || !wasWifi
}

/** What other members have downloaded on this phone: stored beside the queue, and out of its reach. */
let ofOthers: DownloadInfo[] = []

export function persisnceDownloadInfo(queue: DownloadQueue): void {
  const beside = ofOthers.map((task) => [`${task.userId}_${taskKey(task)}`, task])
  keep(dl.dbTag, JSON.stringify({ ...queue, ...Object.fromEntries(beside) }))
  mirrorSoon()
}

/** Brings the queue of the signed-in member, with all that was under way paused. */
export function getDBDownloadInfo(): void {
  const tasks = Object.values(kept<DownloadQueue>(dl.dbTag) ?? {}).filter(Boolean)
  ofOthers = tasks.filter((task) => !isOwners(task))
  setUnasked(false)
  const own = tasks.filter(isOwners).map((task) => [taskKey(task), task])
  rootVm.$store.commit('GET_DB_INFO', Object.fromEntries(own))
}
