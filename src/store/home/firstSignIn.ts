import { indexApi } from '@/api/home'
import loginAPI from '@/api/login'
import { pause } from '@/commons/keeping/pauses'
import { messageBox, toast, toastFailure } from '@/commons/screen/feedback'
import { http } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import { texts } from '@/i18n'
import { logged } from '../logged'
import { masked } from '../masked'
import type { StoredFile } from '../sys/fileActions'
import type { RuleConfig } from '../sys/login'
import { memberOf } from './lists'
import type { HomeContext, MemberProfile } from './types'
import { type Page, pageOfRows } from '../records'

/** What the organisation keeps about the member, for the member to check. */
export async function getHomeUser({ commit }: HomeContext): Promise<MemberProfile> {
  const profile = await logged('profile', http.get<MemberProfile>(indexApi().homeUser_URL))
  commit('HOME_SET_USER_DATAS', profile)
  return profile
}

/** Uploads a portrait. */
export async function uploadImg(_: HomeContext, formData: FormData): Promise<unknown> {
  try {
    return await logged('portrait', http.post(indexApi().homeImgUpload_URL, formData))
  } catch (failure) {
    void toast('头像上传失败')
    throw failure
  }
}

/** Makes an uploaded picture the member's portrait. */
export async function saveHomePortrait(
  context: HomeContext,
  { id, path }: StoredFile,
): Promise<void> {
  const { state, commit } = context
  const { memberDetail } = state.homeUserDatas
  // The back end clears the learning declaration of a record that comes without one.
  const { summary = '' } = memberDetail ?? {}
  const portrait = { headPortrait: id, headPortraitPath: path, summary }
  try {
    await masked(context, () => logged('portrait', http.put(indexApi().homePortrait_URL, portrait)))
    commit('HOME_SET_USER_DATAS', {
      ...state.homeUserDatas,
      memberDetail: { ...memberDetail, headPortraitPath: path },
    })
  } catch (failure) {
    void toast('头像上传失败')
    throw failure
  }
}

type Topics = Page<{ id: string; name: string }>

export async function getTopicListSync(
  context: HomeContext,
  asked: { group?: string | number; page: number; pageSize: number },
): Promise<Topics> {
  const query = { ...asked, recommend: 1, status: 1, deleteFlag: 0 }
  const topics = await masked(context, () =>
    logged('topics', http.get<Topics>(indexApi().homeTopicList_URL, query)),
  )
  const page = pageOfRows(topics)
  context.commit('HOME_SET_TOPIC_LIST_DATAS', page)
  return page
}

const withQuery = (url: string, fields: Record<string, string>) =>
  `${url}?${new URLSearchParams(fields)}`

/** Follows the chosen topics. The caller lowers the loader. */
export function setTopicFollow(
  { commit }: HomeContext,
  { memberId, topicIds }: { memberId: string; topicIds: string },
): Promise<unknown> {
  commit('MASK')
  return http.post(withQuery(indexApi().homeSetTopicFollow_URL, { memberId, topicIds }))
}

const CLOSES_AFTER = 1000

/**
 * Notes on the server that the first sign-in is done; only then does its popup close. The caller
 * lowers the loader.
 */
export async function setFirst(context: HomeContext, memberId: string): Promise<unknown> {
  const { state, commit } = context
  // The home page may load anew meanwhile, and its member is no newcomer then.
  const { rootOrganization, initSetting } = memberOf(state) ?? {}
  const newcomer = { oId: rootOrganization?.id ?? '', initSetting }
  const timePassed = pause(CLOSES_AFTER)
  commit('MASK')
  try {
    const reply = await http.post(withQuery(indexApi().homeSetFirst_URL, { memberId }))
    void timePassed.then(() => closePopup(context, newcomer))
    return reply
  } catch (failure) {
    commit('UNMASK')
    void toastFailure(failure, texts.componentsStrings.componentsSaveError)
    throw failure
  }
}

interface Newcomer {
  oId: string
  initSetting?: number | undefined
}

async function closePopup({ commit, dispatch }: HomeContext, newcomer: Newcomer): Promise<void> {
  await logged('PSW_FORCE_UPDATE', dispatch('getFirstPwdUpdate', newcomer)).catch(() => {})
  commit('ACTIVE_USER', 1)
}

/** Asks a member who still has the first password to change it, where the organisation wants that. */
export async function getFirstPwdUpdate(
  _: HomeContext,
  { oId, initSetting }: Newcomer,
): Promise<void> {
  const address = `${loginAPI.websiteHost}PSW_FORCE_UPDATE&organizationId=${encodeURIComponent(oId)}`
  const { value } = await http.get<RuleConfig>(address)
  const rule = JSON.parse(value) as { PSW_FORCE_UPDATE?: number | string }
  if (Number.parseInt(String(rule.PSW_FORCE_UPDATE), 10) && !initSetting) void askForNewPassword()
}

async function askForNewPassword(): Promise<void> {
  const answer = await messageBox({
    title: '温馨提示',
    message: '您的密码为初始密码，<br/>请修改后再使用!',
    html: true,
    cancel: '稍后处理',
    confirm: '修改密码',
  })
  if (answer === 'confirm') await rootVm.$router.push('/resetPass')
  else await toast('在个人中心中可以继续修改初始密码')
}
