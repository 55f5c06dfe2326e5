import { computed, ref } from 'vue'
import { parsedJson } from '@/platform/json'
import { onNetworkReturn } from '@/components/view/onNetworkReturn'
import { onReturn } from '@/components/view/onReturn'
import { onSessionChange } from '@/components/view/onSessionChange'
import { texts } from '@/i18n'
import { latest, stillLatest } from '@/store/latest'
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
/** Every return to the screen asks again, while earlier answers may still be on their way. */
const LOAD = 'profileHome'

/** What the profile home shows. Each number comes by itself; one that fails keeps its last value. */
export function useProfile() {
  const isLogin = computed(() => store.state.login.isLogin)
  const granted = ref(new Set<string>())
  const rules = ref<MenuRule[]>([])
  const isSettled = ref(!isLogin.value)

  const grant = async (key: string, check: Promise<unknown>) => {
    const isWanted = stillLatest(LOAD)
    const answer = await check
    if (!isWanted()) return
    if (isAnswered(answer)) granted.value.add(key)
    else granted.value.delete(key)
  }

  const hasSubordinates = async () =>
    listOf(await store.dispatch('getSubordinateList', { page: 1, pageSize: 1 })).length

  async function readRoles(): Promise<void> {
    await Promise.allSettled([
      grant('banwuguanli', store.dispatch('isTeacher')),
      grant('woshizhuanjia', store.dispatch('isExpertFn')),
      grant('woshijiangshi', store.dispatch('isLecturerFn')),
      grant('wodexiashu', hasSubordinates()),
      grant('profileDataBoard', store.dispatch('dataBoard')),
    ])
    granted.value.add('profileMyRole')
  }

  async function readRules(): Promise<void> {
    const isWanted = stillLatest(LOAD)
    const { value } = await store.dispatch('personalCenterConfig', { key: MENU_RULE })
    if (isWanted()) rules.value = listOf(parsedJson<Listed<MenuRule>>(value ?? ''))
  }

  async function readLearned(): Promise<void> {
    const isWanted = stillLatest(LOAD)
    const learned = await store.dispatch('getCourseLearnDatas')
    if (isWanted()) store.commit('PROFILE_SET_PROFILE_LEARN_OTHER', learned)
  }

  /** No figure is no zero. */
  const unread = ref(new Set(['grade', 'time', 'learned']))
  const figure = (name: string, reading: Promise<unknown>) => {
    const isWanted = stillLatest(LOAD)
    return reading.then(
      () => isWanted() && unread.value.delete(name),
      () => isWanted() && unread.value.add(name),
    )
  }

  async function load(): Promise<void> {
    if (!isLogin.value) return
    latest(LOAD)
    const all = Promise.allSettled([
      store.dispatch('setProfileCenterDatas'),
      figure('grade', store.dispatch('getGradeData')),
      figure('time', store.dispatch('setProfileTotalTime')),
      figure('learned', readLearned()),
      store.dispatch('getTaskFn', { page: 1, pageSize: TASKS_SHOWN, ...taskQuery(1) }),
      readRoles(),
      readRules(),
    ])
    await Promise.race([all, new Promise((resolve) => setTimeout(resolve, PATIENCE))])
    isSettled.value = true
    await all
  }

  void load()
  onReturn(load)
  onSessionChange(load)
  onNetworkReturn(load)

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
    load,
  }
}
