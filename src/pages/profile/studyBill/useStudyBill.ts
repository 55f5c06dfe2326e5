import { computed, ref, shallowRef } from 'vue'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import { parsedJson } from '@/platform/json'
import { store } from '@/store/store'

/** Where the organisation says what the bill looks and sounds like. */
const SKIN_RULE = 'STUDY_BILL_SKIN'
const LOGO_RULE = 'STUDY_BILL_LOGO'

const DECEMBER = 11

interface Skin {
  /** 0 plain, 2 special, any other moves. */
  skin?: number
  /** Path of a sound. */
  music?: string
}

/** A bill that doesn't name its year sums up the last one that is over, or in December the one that ends. */
function lastYear(): number {
  const now = new Date()
  return now.getFullYear() - (now.getMonth() === DECEMBER ? 0 : 1)
}

/** A member's year with all that its pages show. */
export function useStudyBill() {
  const statusLoad = ref<LoadStatus>('loadingGif')
  const skin = shallowRef<Skin>({})
  const logo = ref('')
  const studyBill = computed(() => store.state.profile.studybill.studyBillData)
  /** The charts are drawn with what the bill says. */
  const isChangedata = ref(false)

  /** Without its look, the bill shows in the usual one. */
  async function readLook(): Promise<void> {
    const [skinRule, logoRule] = await Promise.allSettled([
      store.dispatch('getBillSkin', { key: SKIN_RULE }),
      store.dispatch('getLogo', { key: LOGO_RULE }),
    ])
    if (skinRule.status === 'fulfilled')
      skin.value = parsedJson<Skin>(skinRule.value.value ?? '') ?? {}
    if (logoRule.status === 'fulfilled')
      logo.value = parsedJson<{ logoPath?: string }>(logoRule.value.value ?? '')?.logoPath ?? ''
  }

  async function load(): Promise<void> {
    statusLoad.value = 'loadingGif'
    try {
      const [bill] = await Promise.all([
        store.dispatch('getStudyBill', {}),
        readLook(),
        store.dispatch('setProfileCenterDatas').catch(() => {}),
      ])
      store.commit('SET_STUDY_bILL_DATA', bill ?? {})
      isChangedata.value = Object.values(bill ?? {}).some(Boolean)
      statusLoad.value = 'notDatas'
    } catch {
      statusLoad.value = 'loadError'
    }
  }
  void load()

  return {
    statusLoad,
    load,
    isChangedata,
    studyBill,
    logo,
    skinNum: computed(() => Number(skin.value.skin ?? 1)),
    bgUrl: computed(() => skin.value.music ?? ''),
    /** The year that the bill covers. */
    currentDate: computed(() => studyBill.value.year ?? lastYear()),
  }
}
