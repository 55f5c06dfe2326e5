/*
 * Keeps a single post or discussion on screen: useAskRecord loads it, drops overtaken answers and
 * registers it as a list of one row, so that changes made elsewhere reach it. useContent builds on
 * that for posts and leads to the discussion screen when a guessed id turns out not to be a post.
 */
import { type Ref, computed, onBeforeUnmount, ref } from 'vue'
import { useRouter } from 'vue-router'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { renewing } from '@/components/form/overtaking'
import { type Row, keepList } from '@/store/ask/lists'
import type { Discussion, Post } from '@/store/ask/records'
import { contentRow } from '@/store/ask/rows'
import { latest } from '@/store/latest'
import { staying } from '@/store/staying'
import { store } from '@/store/store'

/** One record over the whole screen. It follows what is done to it elsewhere. */
export function useAskRecord<T extends Post | Discussion>(ask: () => Promise<T>) {
  const record = ref<T>() as Ref<T | undefined>
  const status = ref<LoadStatus>('loadingDetail')

  async function load(): Promise<void> {
    const isWanted = latest(record)
    // A reload leaves the shown record and its status in place.
    if (!record.value) status.value = 'loadingDetail'
    try {
      const found = await renewing(ask(), () => record.value && isWanted() && load())
      // A missing praise becomes an object with a null id, so readers can take praise.id
      // unchecked.
      if (isWanted()) record.value = { ...found, praise: found.praise ?? { id: null } }
    } catch (failure) {
      if (!isWanted()) return
      status.value = statusAfter(failure)
      // Other failures keep the last record.
      if (status.value === 'gone') record.value = undefined
    }
  }

  const end = keepList({
    rows: () => (record.value ? [record.value as Row] : []),
    remove() {
      record.value = undefined
      status.value = 'gone'
    },
  })
  // Ends the registration together with the screen.
  onBeforeUnmount(end)
  return { record, status, load }
}

/** The record of a post. A link may name a discussion instead: that has a screen of its own. */
export function useContent(id: string, type: string) {
  const router = useRouter()
  const isGuess = type === '8'
  const isHere = staying()

  async function ask(): Promise<Post> {
    try {
      return await store.dispatch('getQuestionDetailsUrl', { id, isGuess })
    } catch (failure) {
      if (isGuess && statusAfter(failure) === 'gone' && isHere()) {
        void router.replace({ name: 'dDetails', params: { id, type } })
      }
      // Thrown on even after the redirect, so that load still sets the status.
      throw failure
    }
  }

  const { record: post, ...rest } = useAskRecord<Post>(ask)
  return { post, item: computed(() => post.value && contentRow(post.value)), isGuess, ...rest }
}
