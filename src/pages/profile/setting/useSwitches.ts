import { ref } from 'vue'
import { toast } from '@/commons/screen/feedback'
import {
  chooseSetting,
  downloadsOnMobileData,
  wakesByVoice,
  warnsOnMobileData,
} from '@/commons/storage/memberSettings'
import { texts } from '@/i18n'
import { store } from '@/store/store'

/** The switches of this device. One moves once its new state is stored. */
export function useSwitches() {
  const allowWifiPlayTips = ref(warnsOnMobileData())
  const allowWifiDownload = ref(downloadsOnMobileData())
  const allowVoiceAwaken = ref(wakesByVoice())
  const switches = {
    S_ALLOW_WIFI_PLAYTIPS: allowWifiPlayTips,
    S_ALLOW_WIFI_DOWNLOAD: allowWifiDownload,
    S_AllOW_VOICE_AWAKEN: allowVoiceAwaken,
  }

  function turn(name: keyof typeof switches, isOn: boolean): void {
    if (!chooseSetting(name, isOn)) return void toast(texts.profileStrings.setting.notStored)
    switches[name].value = isOn
    // Otherwise nothing would listen until the app has been in the background.
    if (name === 'S_AllOW_VOICE_AWAKEN') {
      const params = isOn ? 'startWakeup' : 'stopWakeup'
      store.dispatch('voiceAsBusiness', { params, resolve: () => {} }).catch(() => {})
    }
  }

  return { allowWifiPlayTips, allowWifiDownload, allowVoiceAwaken, turn }
}
