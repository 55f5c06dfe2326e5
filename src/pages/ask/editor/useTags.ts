import { computed, watch } from 'vue'
import { toast } from '@/commons/screen/feedback'
import { useKeptForm } from '@/components/form/useKeptForm'
import { texts } from '@/i18n'
import type { Topic } from '@/store/ask/records'
import { store } from '@/store/store'

const MOST = 5

type Tag = Pick<Topic, 'id' | 'name'>

const bare = (tags: readonly Tag[]): Tag[] => tags.map(({ id, name }) => ({ id, name }))
const idsOf = (tags: readonly Tag[] | null) => (tags ?? []).map(({ id }) => String(id)).join()

/**
 * The tags of a draft. Editor, chooser and search show the same ones, which stay with the draft until it is
 * published, also through a reload on any of these screens. `own`, in the editor of a post that is there
 * already, tells the post's present ones once they are known.
 */
export function useTags(draft: string, own?: () => Tag[] | undefined) {
  const ask = store.state.ask
  const { form, status, change } = useKeptForm('ask-tags', () => [draft || 'none'], {
    chosen: null as Tag[] | null,
    /** What the post had when these were chosen. */
    had: null as Tag[] | null,
  })
  const isOpen = () => ask.tabelDraft === draft

  /** The member's choice, or what the post has where they never changed that. */
  function wanted(): Tag[] | undefined {
    const isTouched = form.chosen && idsOf(form.chosen) !== idsOf(form.had)
    return (isTouched ? undefined : own?.()) ?? form.chosen ?? (own ? undefined : [])
  }
  function keep(): void {
    if (ask.tabelItems.length || form.chosen) form.chosen = bare(ask.tabelItems)
  }
  function open(): void {
    if (status.value) return
    if (isOpen()) keep()
    const tags = wanted()
    if (!tags) return
    if (!isOpen() || idsOf(tags) !== idsOf(ask.tabelItems)) {
      store.commit('OPEN_TABEL_ITEMS', { draft, tags })
    }
    const present = own?.()
    if (!present) return
    keep()
    form.had = form.chosen && bare(present)
  }
  watch(status, open, { immediate: true })
  watch(
    () => bare(ask.tabelItems),
    () => isOpen() && !status.value && keep(),
  )

  const chosen = computed(() => (isOpen() ? ask.tabelItems : []))
  const isChosen = ({ id }: Tag) => (store.getters.tabelItemsSet as Set<string>).has(String(id))

  return {
    chosen,
    isChosen,
    open,
    wanted,
    remove: (tag: Tag) => store.commit('DELETE_TABEL_ITMES', tag),
    toggle(tag: Tag): void {
      if (isChosen(tag)) store.commit('DELETE_TABEL_ITMES', tag)
      else if (chosen.value.length >= MOST) void toast(texts.askStrings.askWriteAritclTips16)
      else store.commit('SET_TABEL_ITEMS', tag)
    },
    /** The draft is published, or given up. Its editor may be open anew, with other tags by now. */
    forget(): void {
      const gone = idsOf(form.chosen)
      change(({ chosen: now }) => (idsOf(now) === gone ? { chosen: null, had: null } : {}))
      if (isOpen()) store.commit('OPEN_TABEL_ITEMS', { draft, tags: form.chosen ?? [] })
    },
  }
}
