import { computed, ref } from 'vue'
import { rootVm } from '@/commons/session/setVm'
import { keep, kept } from '@/platform/storage'
import { store } from '@/store/store'

const MOST = 10

/** What the person at hand has searched for on this device, the latest first. */
export function useRecent() {
  const changes = ref(0)
  const key = computed(() => {
    const { isLogin } = store.state.login
    const id = isLogin ? rootVm.global.currentUser?.id : 'visitor'
    // Just after a start it isn't known yet who is signed in.
    return id && `${id}_recent_searches`
  })
  const recent = computed((): { name: string }[] => {
    void changes.value
    const names = (key.value && kept<string[]>(key.value)) || []
    return names.map((name) => ({ name }))
  })

  function write(names: string[]): void {
    if (key.value) keep(key.value, JSON.stringify(names))
    changes.value += 1
  }

  return {
    recent,
    remember(name: string): void {
      const others = recent.value.map((one) => one.name).filter((one) => one !== name)
      write([name, ...others].slice(0, MOST))
    },
    clearHistory: () => write([]),
  }
}
