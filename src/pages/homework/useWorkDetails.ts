/*
 * Loads a homework task with one member's progress and derives from them what the screen shows and
 * offers. The read starts at once, after each change of the route and on return to a page that
 * stands. Task and progress appear first, which empties status; the files follow and set
 * workStudyTaskStudentWorkLoadEnd. Answers that belong to a former route are dropped. The bar, the
 * right to edit and the stamp are computed from this state, so they follow each new read.
 */
import { computed, ref, shallowRef, watch } from 'vue'
import { HttpFailure } from '@/commons/network/http'
import { knownMemberId } from '@/commons/session/memberKnown'
import { rootVm } from '@/commons/session/setVm'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { useAside } from '@/components/status/useAside'
import { onReturn } from '@/components/view/onReturn'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import type { StudyTask, StudyTaskProgress } from '@/store/home/messageTypes'
import { sameId } from '@/store/records'
import { store } from '@/store/store'
import type { StoredFile } from '@/store/sys/fileActions'
import { ownWorks } from './ownWork'
import { barOf } from './workBar'
import { filesOf } from './workFiles'

/** A homework and what the member, or the one to be reviewed, has made of it. */
export function useWorkDetails() {
  const route = useOwnRoute()
  const status = ref<LoadStatus | ''>('loadingDetail')
  const workStudyTaskDatas = shallowRef<StudyTask>()
  const workStudyTaskStudentDatas = shallowRef<StudyTaskProgress>({})
  const workStudyTaskStudentWork = shallowRef<Partial<StoredFile>[]>([])
  const workStudyTaskStudentWorkLoadEnd = ref(false)

  const ownId = () => rootVm.global.currentUser?.id ?? ''
  /** An address that was passed on names its sender, and means the task: only a review is about somebody else. */
  const memberId = () => {
    const { review, memberId: author } = route.value.query
    return String((review && author) || ownId())
  }
  // True for a review and for a work of somebody else. The author in the progress is checked too,
  // since a progress found by its id may belong to another member though the address names nobody.
  const notjoblist = computed(() => {
    const author = workStudyTaskStudentDatas.value.memberId
    const isOthers = !sameId(memberId(), ownId()) || (author && !sameId(author, ownId()))
    return Boolean(route.value.query.review || isOthers)
  })
  // Vue Router keeps the previous address in history.state.back. It is read once during setup, so
  // later navigation doesn't change the answer.
  const isComeFromCourseOrSubject = /^\/study\/(course|subject)\//.test(
    String(window.history.state?.back ?? ''),
  )

  async function findProgress(): Promise<StudyTaskProgress> {
    const [id, taskId] = [String(route.value.params.id), String(route.value.params.taskId)]
    // The text "null" in the address means that no progress id is known; the work is then looked
    // up by task and member. Own changes are laid over the answer under the same key that found
    // it, the progress id here and the task id below.
    if (id !== 'null') return ownWorks.laid(id, await store.dispatch('messageStudyTaskStudent', id))
    const wanted = { taskId, memberId: memberId() }
    const found = await store.dispatch('messageStudyTaskStudentOther', wanted)
    return sameId(wanted.memberId, ownId()) ? ownWorks.laid(taskId, found) : found
  }

  /** Asked again, the page stands as it is until there is something newer. */
  async function read(isAgain: boolean): Promise<void> {
    // Kept for comparison after each await: once route.value is another object, this read may no
    // longer write anything.
    const asked = route.value
    if (!isAgain) {
      status.value = 'loadingDetail'
      workStudyTaskStudentWorkLoadEnd.value = false
    }
    try {
      // Has to come first, because findProgress reads the current user through ownId, which gives
      // an empty text while there is none.
      await knownMemberId()
      const [task, progress] = await Promise.all([
        store.dispatch('messageStudyTask', String(asked.params.taskId)),
        findProgress(),
      ])
      if (asked !== route.value) return
      workStudyTaskDatas.value = task
      workStudyTaskStudentDatas.value = progress
      // The page opens before its files are there. Until they are, isLoaded is false on a first
      // read, and barOf doesn't offer to submit.
      status.value = ''
      const files = await filesOf(progress)
      if (asked !== route.value) return
      workStudyTaskStudentWork.value = files
      workStudyTaskStudentWorkLoadEnd.value = true
    } catch (failure) {
      // When a repeated read fails, the contents already shown stay, and no error takes their
      // place.
      if (asked === route.value && !isAgain) status.value = statusAfter(failure)
    }
  }
  const load = () => read(false)
  watch(route, load, { immediate: true })
  // Only a page that has loaded, with an empty status, is read again here.
  onReturn(() => !status.value && read(true))

  /** Their rows stand without names until these are there. */
  const isNameless = () => workStudyTaskStudentWork.value.some(({ filename }) => !filename)
  async function readNames(): Promise<void> {
    workStudyTaskStudentWork.value = await filesOf(workStudyTaskStudentDatas.value)
    // filesOf doesn't reject for a file it can't get but returns its bare id, so the failure has
    // to be raised here.
    if (isNameless()) throw new HttpFailure(0)
  }
  useAside(readNames, { of: () => isNameless() || undefined })

  const bar = computed(() =>
    barOf(workStudyTaskStudentDatas.value, {
      isReview: notjoblist.value,
      isFromStudy: isComeFromCourseOrSubject,
      isPreview: Boolean(route.value.query.preview),
      isLoaded: workStudyTaskStudentWorkLoadEnd.value,
    }),
  )
  // Status 3 is a work that waits for its review; an address with edit=false rules out editing
  // even then.
  const canEdit = computed(
    () =>
      !status.value &&
      !notjoblist.value &&
      workStudyTaskStudentDatas.value.finishStatus === 3 &&
      route.value.query.edit !== 'false',
  )
  /** The picture that is stamped on a reviewed work. */
  const BGimg = computed(() => {
    const { finishStatus } = workStudyTaskStudentDatas.value
    if (!isComeFromCourseOrSubject || notjoblist.value) return undefined
    // Status 1 gives passImg and 4 gives refusedImg; any other, or a missing one that counts as 0,
    // gives no picture.
    return ({ 1: 'passImg', 4: 'refusedImg' } as const)[finishStatus ?? 0]
  })

  return {
    route,
    status,
    load,
    workStudyTaskDatas,
    workStudyTaskStudentDatas,
    workStudyTaskStudentWork,
    workStudyTaskStudentWorkLoadEnd,
    bar,
    canEdit,
    notjoblist,
    BGimg,
  }
}
