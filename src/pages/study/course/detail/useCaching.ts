/*
 * Lists what can be downloaded of the open course, keeps what the member has chosen and hands it
 * to the download queue. The chapters are computed from the store's course and queue and from the
 * set of chosen ids, so a choice changes that set and not the section objects. Choosing also
 * starts looking up the files: their sizes make up the total, and `cache` uses the same lookups
 * again.
 */
import { computed, reactive, ref, watch } from 'vue'
import { hasFiles } from '@/commons/download/files'
import { type DownloadInfo, isFileOf, taskKey } from '@/commons/download/queue'
import { settings } from '@/commons/session/settings'
import { inTurns } from '@/commons/download/inTurns'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import type { CourseChapter, CourseSection } from '@/store/study/types'
import { type CacheResult, cacheSections } from './cacheSections'
import { type SectionFile, isCacheable, sectionFile } from './sectionFile'

const { dl } = settings()

interface Choosable {
  select: boolean
  /** Set when it can't be chosen, because it is in the download queue. */
  downloadStatus: DownloadInfo['status'] | undefined
}
export type CacheSection = CourseSection & Choosable
export type CacheChapter = Pick<CourseChapter, 'id' | 'name'> &
  Choosable & { courseChapterSections: CacheSection[] }
export type Caching = ReturnType<typeof useCaching>

const isFree = ({ downloadStatus }: Choosable) => !downloadStatus

/** What the member takes along of the open course, to study without a network. */
export function useCaching() {
  const chosen = reactive(new Set<Id>())
  const files = reactive(new Map<Id, SectionFile>())
  // Lookups by section, running or answered, so that showing a size and caching later share one
  // request.
  const reading = new Map<Id, Promise<SectionFile>>()
  const isSending = ref(false)
  const inTurn = inTurns(4)
  const course = computed(() => store.state.study.courseInfo)
  watch(
    () => course.value.id,
    () => chosen.clear(),
  )

  function cacheSection(section: CourseSection): CacheSection {
    const parentId = String(course.value.id)
    const key = taskKey({ type: dl.dlcourse, parentId, childId: String(section.id) })
    const task = store.state.download.downloadListInfo[key]
    // A finished task whose file doesn't match the section's present resource counts as none, so
    // the section can be chosen again.
    const isOutdated = task?.status === dl.finish && !isFileOf(task, section.resourceId)
    const downloadStatus = isOutdated ? undefined : task?.status
    return { ...section, select: !downloadStatus && chosen.has(section.id), downloadStatus }
  }

  function cacheChapter({ id, name, courseChapterSections: all }: CourseChapter): CacheChapter {
    const sections = all.filter(isCacheable).map(cacheSection)
    // Sections in the queue don't count: of three with one queued, the other two decide whether
    // the chapter is chosen. With none free, it shows the state of its first section.
    const free = sections.filter(isFree)
    return {
      id,
      name,
      select: free.length > 0 && free.every(({ select }) => select),
      downloadStatus: free.length ? undefined : sections[0]?.downloadStatus,
      courseChapterSections: sections,
    }
  }

  /** Empty where the device takes no files. */
  const downloadInfo = computed(() => {
    const chapters = hasFiles() ? store.state.study.courseChapters : []
    return chapters.map(cacheChapter).filter((one) => one.courseChapterSections.length)
  })
  const sections = computed(() => downloadInfo.value.flatMap((one) => one.courseChapterSections))
  const wanted = computed(() => sections.value.filter(({ select }) => select))
  /** Undefined until it is known. */
  const getSize = ({ id }: CourseSection) => files.get(id)?.size
  const checkDownloadLen = computed(() => ({
    size: wanted.value.reduce<number | undefined>((sum, section) => {
      // One unknown size makes the total unknown: 5, undefined and 7 give undefined, not 12. With
      // nothing chosen it is 0.
      const size = getSize(section)
      return sum === undefined || size === undefined ? undefined : sum + size
    }, 0),
  }))

  function read(section: CourseSection): Promise<SectionFile> {
    const known = reading.get(section.id)
    if (known) return known
    const file = inTurn(() => sectionFile(section))
    reading.set(section.id, file)
    // A failed lookup is forgotten, so the next call tries again; whoever holds the returned
    // promise still sees the failure.
    file.then(
      (found) => files.set(section.id, found),
      () => reading.delete(section.id),
    )
    return file
  }
  const readSizes = (some: CourseSection[]) => void Promise.allSettled(some.map(read))

  function choose(some: CacheSection[], isChosen: boolean): void {
    for (const { id } of some.filter(isFree)) {
      if (isChosen) chosen.add(id)
      else chosen.delete(id)
    }
    if (isChosen) readSizes(some)
  }

  return {
    downloadInfo,
    checkDownloadLen,
    hasChosen: computed(() => wanted.value.length > 0),
    isSending,
    getSize,
    readSizes,
    // A partly chosen chapter has `select` false, so the first tap completes it and the next one
    // empties it.
    allSelect: (chapter: CacheChapter) => choose(chapter.courseChapterSections, !chapter.select),
    selectd: (section: CacheSection) => choose([section], !section.select),
    /** Goes on with what is in the queue already. False: all of the course is on the phone. */
    async goOn(): Promise<boolean> {
      // This also holds for an empty list, so a course with nothing to cache gives false.
      if (sections.value.every(({ downloadStatus }) => downloadStatus === dl.finish)) return false
      if (!store.state.download.downLoadingStatus) await store.dispatch('startAllDownload')
      return true
    },
    /** Caches what is chosen, or all that can be. Nothing: there is nothing to cache. */
    async cache(isAll: boolean): Promise<CacheResult | undefined> {
      const some = isAll ? sections.value.filter(isFree) : wanted.value
      // A second call while the first is still sending gets undefined too, which keeps sections
      // from being handed over twice.
      if (!some.length || isSending.value) return undefined
      isSending.value = true
      try {
        const result = await cacheSections(some, read)
        // What was not taken keeps its choice, so the member can try it again.
        for (const id of result.taken) chosen.delete(id)
        return result
      } finally {
        isSending.value = false
      }
    },
  }
}
