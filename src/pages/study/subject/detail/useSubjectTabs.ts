import { computed, ref, watch } from 'vue'
import { texts } from '@/i18n'
import type { SubjectInfo } from '@/store/study/types'

const [INTRO, CONTENTS, DISCUSSION] = [
  'tab-container1',
  'tab-container2',
  'tab-container3',
] as const

/** The tabs that the organisation shows of a subject. It opens on its chapters, where it has any. */
export function useSubjectTabs(info: () => SubjectInfo | undefined) {
  const hasContents = computed(() => {
    const { isShowContent, isShowDownload, courseAttachments = [] } = info() ?? {}
    return Boolean(isShowContent || (isShowDownload && courseAttachments.length))
  })
  const tabs = computed(() => {
    // Read one by one: they may not have arrived yet.
    const { tabs: names } = texts.studyStrings.subjectInfo
    return [
      { id: INTRO, name: names[0]!, isShown: true },
      { id: CONTENTS, name: names[1]!, isShown: hasContents.value },
      { id: DISCUSSION, name: names[2]!, isShown: Boolean(info()?.isShowDiscuss) },
    ].filter(({ isShown }) => isShown)
  })

  const chosen = ref('')
  const tabActive = computed({
    get() {
      const isThere = tabs.value.some(({ id }) => id === chosen.value)
      if (isThere) return chosen.value
      return hasContents.value && info()?.chapterTotal ? CONTENTS : INTRO
    },
    set: (id) => (chosen.value = id),
  })

  /** Comments are read when somebody wants to see them. */
  const isDiscussed = ref(false)
  watch(tabActive, (id) => (isDiscussed.value ||= id === DISCUSSION))

  return { tabs, tabActive, isDiscussed }
}
