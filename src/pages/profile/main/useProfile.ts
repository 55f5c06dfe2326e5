import { computed, ref, watch } from 'vue'
import { useAside } from '@/components/status/useAside'
import { parsedJson } from '@/platform/json'
import { texts } from '@/i18n'
import { isAnswered } from '@/store/profile/isAnswered'
import { type Listed, listOf } from '@/store/records'
import { store } from '@/store/store'
import { type MenuRule, menuFor } from './menu'
import { taskQuery } from '../tasks/taskTabs'

/** Where the organisation says what the menu and its cards look like. */
const MENU_RULE = 'PERSONAL_CENTER_MENU'
const TASKS_SHOWN = 3
/** So long the menu waits for the tasks and roles above it: they would push it away from under a finger. */
const PATIENCE = 1500

/** What the profile home shows. Each part comes by itself; one that can't be had keeps its last value. */
export function useProfile() {
  const isLogin = computed(() => store.state.login.isLogin)
  const member = () => (isLogin.value ? store.state.login.authorization : undefined)
  const parts: Pick<ReturnType<typeof useAside>, 'answer' | 'load'>[] = []

  function read<T>(ask: () => Promise<T>) {
    const part = useAside(ask, { of: member, afterBack: true })
    parts.push(part)
    return part.answer
  }
  /** For what the store takes by itself. */
  const bring = (ask: () => Promise<unknown>) => read(() => ask().then(() => true))

  bring(() => store.dispatch('setProfileCenterDatas'))
  bring(() => store.dispatch('getTaskFn', { page: 1, pageSize: TASKS_SHOWN, ...taskQuery(1) }))
  const figures = {
    grade: bring(() => store.dispatch('getGradeData')),
    time: bring(() => store.dispatch('setProfileTotalTime')),
    learned: read(() => store.dispatch('getCourseLearnDatas')),
  }
  watch(figures.learned, (learned) => {
    if (learned) store.commit('PROFILE_SET_PROFILE_LEARN_OTHER', learned)
  })
  /** Unknown isn't 0, except for a visitor. */
  const unread = computed(() => {
    const missing = Object.entries(figures).flatMap(([name, { value }]) => (value ? [] : name))
    return new Set(isLogin.value ? missing : [])
  })

  const subordinates = () => store.dispatch('getSubordinateList', { page: 1, pageSize: 1 })
  const roles = {
    banwuguanli: read(() => store.dispatch('isTeacher')),
    woshizhuanjia: read(() => store.dispatch('isExpertFn')),
    woshijiangshi: read(() => store.dispatch('isLecturerFn')),
    wodexiashu: read(async () => listOf(await subordinates()).length),
    profileDataBoard: read(() => store.dispatch('dataBoard')),
  }
  const granted = computed(() => {
    const own = Object.entries(roles).flatMap(([key, { value }]) => (isAnswered(value) ? key : []))
    return new Set(isLogin.value ? [...own, 'profileMyRole'] : [])
  })
  const ruled = read(() => store.dispatch('personalCenterConfig', { key: MENU_RULE }))
  const rules = computed(() => listOf(parsedJson<Listed<MenuRule>>(ruled.value?.value ?? '')))

  const isPatient = ref(true)
  setTimeout(() => (isPatient.value = false), PATIENCE)
  const isSettled = computed(
    () =>
      !isLogin.value || !isPatient.value || parts.every(({ answer }) => answer.value !== undefined),
  )

  /** The title of a card; nothing where the organisation hides it. */
  const title = (key: string, name: string) => {
    const rule = rules.value.find((one) => one.key === key)
    return rule?.isShow === false ? '' : rule?.name || name
  }
  return {
    isLogin,
    profile: computed(() => store.state.profile),
    tasks: computed(() => store.state.profile.profileTaskList.slice(0, TASKS_SHOWN)),
    isSettled,
    menuList: computed(() => menuFor(granted.value, rules.value)),
    taskTitle: computed(() => title('task', texts.profileStrings.profileMyTask)),
    mapTitle: computed(() => title('graph', texts.profileStrings.knowledgeGraph)),
    unread,
    load: () => Promise.all(parts.map(({ load }) => load())),
  }
}
