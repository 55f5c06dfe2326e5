import { computed, ref } from 'vue'
import { collapseSlashes, switchedSite } from '@/commons/addresses/switchedSite'

/** A captcha picture and the id under which the server knows its answer. Each serves one try. */
export function useCaptcha(source: string, clearAnswer: () => void) {
  const rid = ref(newId())
  const captchaUrl = computed(() => collapseSlashes(switchedSite(source + rid.value)))

  function changeCaptcha(): void {
    rid.value = newId()
    clearAnswer()
  }

  return { rid, captchaUrl, changeCaptcha }
}

const newId = () => `${Date.now()}${Math.random().toString(36).slice(2, 10)}`
