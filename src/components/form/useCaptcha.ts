import { computed, ref } from 'vue'
import { formSite } from '@/commons/addresses/formSite'
import { atSite, collapseSlashes, switchedSite } from '@/commons/addresses/switchedSite'

/** A captcha picture and the id under which the server knows its answer. Each serves one try. */
export function useCaptcha(source: string, clearAnswer: () => void) {
  const rid = ref(newId())
  const captchaUrl = computed(() => {
    const url = source + rid.value
    return collapseSlashes(formSite.value ? atSite(url, formSite.value) : switchedSite(url))
  })

  function changeCaptcha(): void {
    rid.value = newId()
    clearAnswer()
  }

  return { rid, captchaUrl, changeCaptcha }
}

const newId = () => `${Date.now()}${Math.random().toString(36).slice(2, 10)}`
