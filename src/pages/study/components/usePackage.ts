import { computed, onBeforeUnmount, ref } from 'vue'
import { storedAddress } from '@/commons/addresses/storedAddress'
import type { TreeEntry } from '@/components/frame/treeNode.vue'
import { type Id, listOf } from '@/store/records'
import { store } from '@/store/store'
import { placeIn } from '@/store/study/keptStudy'
import { askPlace } from '@/store/study/countedPlace'
import type { ScormItem } from '@/store/study/store'

interface Package {
  resourceId: Id
  courseId: Id
  sectionId: Id
  /** Number of the entry at which it was opened, from 1: the member may have gone on since. */
  location: string | undefined
  isPreview: boolean
}

const allOf = (items: ScormItem[]): ScormItem[] =>
  items.flatMap((item) => [item, ...allOf(listOf(item.children))])

const treeOf = (items: ScormItem[]): TreeEntry[] =>
  items.map(({ id, name, children }) => ({
    id,
    title: name,
    open: true,
    children: treeOf(listOf(children)),
  }))

/** The entries of a package, and the one on show. */
export function usePackage(opened: Package, turned: (page: number, pages: number) => void) {
  const items = computed(() => listOf(store.state.study.scormList))
  const pages = computed(() => allOf(items.value).filter(({ url }) => url))
  const currentId = ref<Id>()
  const address = ref('')

  function show(place: number): void {
    const page = pages.value[place]
    if (!page?.url) return
    currentId.value = page.id
    address.value = storedAddress(page.url)
    turned(place + 1, pages.value.length)
    if (opened.isPreview) return
    const { courseId, sectionId } = opened
    store.dispatch('getCourseScorm', { courseId, sectionId, id: page.id }).catch(() => {})
  }

  /** The store has the catalogue of one package at a time. */
  let isOver = false
  onBeforeUnmount(() => (isOver = true))

  /** Resolves with whether the back end could tell where the member is in it. */
  async function load(): Promise<boolean> {
    store.commit('SET_SCORM_LIST', [])
    const { resourceId, courseId, sectionId, location, isPreview } = opened
    const counted = isPreview ? undefined : askPlace({ courseId, resourceId })
    const list = await store.dispatch('getScormTree', resourceId)
    const answer = await counted?.()
    const known = answer?.place ?? location
    const place = isPreview ? location : await placeIn(sectionId, known).catch(() => known)
    if (isOver) return false
    store.commit('SET_SCORM_LIST', list)
    if (!pages.value.length) throw new Error(`no page in ${resourceId}`)
    show(pages.value[Number(place) - 1] ? Number(place) - 1 : 0)
    return answer !== undefined
  }

  /** An entry may only hold others: then the first of them opens. */
  function handlecheckedChange({ id }: TreeEntry): void {
    const all = allOf(items.value)
    const chosen = all.findIndex((item) => item.id === id)
    show(pages.value.indexOf(all.slice(chosen).find(({ url }) => url)!))
  }

  return {
    tree: computed(() => treeOf(items.value)),
    currentId,
    address,
    load,
    handlecheckedChange,
  }
}
