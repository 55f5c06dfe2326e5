import { indexApi } from '@/api/home'
import { toast, toastFailure } from '@/commons/screen/feedback'
import { type Fields, http } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import { loadTexts, texts } from '@/i18n'
import { logged } from '../logged'
import { sentOnce } from '../sentOnce'
import { leaveScreen } from '../staying'
import type { HomeContext } from './types'

/** Sends the member's feedback and leaves its screen. What wasn't sent waits there for the next time. */
export async function feedBackResult({ commit }: HomeContext, form: Fields): Promise<unknown> {
  const leave = () => {
    commit('UNMASK')
    if (rootVm.$router.currentRoute.value.name === 'feedBack') leaveScreen()
  }
  commit('MASK')
  try {
    const reply = await logged(
      'feedback',
      sentOnce<Fields, undefined, unknown>({
        about: ['feedback'],
        content: form,
        post: (requestId) => http.post(indexApi().homeSaveUserBackDatas, { ...form, requestId }),
      }),
    )
    commit('HOME_SET_FEED_BACK_VALUE', '')
    commit('HOME_SET_FEED_BACK_IMG_VALUE', [])
    await loadTexts()
    void toast(texts.homeStrings.homeSubmitSuccess)
    return reply
  } catch (failure) {
    void toastFailure(failure, texts.componentsStrings.commitCommentFailed)
    throw failure
  } finally {
    leave()
  }
}
