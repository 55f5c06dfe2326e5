import { computed, watch } from 'vue'
import { toast } from '@/commons/screen/feedback'
import { useKeptForm } from '@/components/form/useKeptForm'
import { texts } from '@/i18n'
import type { Topic } from '@/store/ask/records'
import { store } from '@/store/store'

const MOST = 5

type Tag = Pick<Topic, 'id' | 'name'>

/**
 * The tags of a draft. Editor, chooser and search show the same ones, which stay with the draft until it is
 * published, also through a reload on any of these screens. `own` are those of a post that
 * is changed, once it is known.
 */
export function useTags(draft: string, own: () => Tag[] | undefined = () => []) {
  const ask = store.state.ask
  const { form, status, discard } = useKeptForm('ask-tags', () => [draft || 'none'], {
    chosen: null as Tag[] | null,
  })
  const isOpen = () => ask.tabelDraft === draft

  function open(): void {
    const tags = form.chosen ?? own()
    if (!status.value && !isOpen() && tags) store.commit('OPEN_TABEL_ITEMS', { draft, tags })
  }
  watch(status, open, { immediate: true })
  watch(
    () => ask.tabelItems.map(({ id, name }) => ({ id, name })),
    (chosen) => {
      if (isOpen() && !status.value && (chosen.length || form.chosen)) form.chosen = chosen
    },
  )

  const chosen = computed(() => (isOpen() ? ask.tabelItems : []))
  const isChosen = ({ id }: Tag) => (store.getters.tabelItemsSet as Set<string>).has(String(id))

  return {
    chosen,
    isChosen,
    open,
    remove: (tag: Tag) => store.commit('DELETE_TABEL_ITMES', tag),
    toggle(tag: Tag): void {
      if (isChosen(tag)) store.commit('DELETE_TABEL_ITMES', tag)
      else if (chosen.value.length >= MOST) void toast(texts.askStrings.askWriteAritclTips16)
      else store.commit('SET_TABEL_ITEMS', tag)
    },
    /** The draft is published, or given up. */
    forget(): void {
      store.commit('OPEN_TABEL_ITEMS', { draft: '', tags: [] })
      discard()
    },
  }
}
