import { indexApi } from '@/api/home'
import { toast } from '@/commons/screen/feedback'
import { type Fields, SessionOver, http } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import { loadTexts, texts } from '@/i18n'
import { logged } from '../logged'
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
    const reply = await logged('feedback', http.post(indexApi().homeSaveUserBackDatas, form))
    commit('HOME_SET_FEED_BACK_VALUE', '')
    commit('HOME_SET_FEED_BACK_IMG_VALUE', [])
    await loadTexts()
    void toast(texts.homeStrings.homeSubmitSuccess)
    return reply
  } catch (failure) {
    if (!(failure instanceof SessionOver)) void toast(texts.componentsStrings.commitCommentFailed)
    throw failure
  } finally {
    leave()
  }
}
