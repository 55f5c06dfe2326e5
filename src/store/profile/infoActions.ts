import { infoAPI } from '@/api/profile/info'
import { addressOf } from '../addressOf'
import { type Fields, http } from '@/commons/network/http'
import { outdateKept } from '@/commons/screen/visits'
import { rootVm } from '@/commons/session/setVm'
import { masked } from '../masked'
import { createOwnDeeds } from '../own/ownDeeds'
import { type Id, type Listed, listOf } from '../records'
import type { Context } from '../types'
import type { MyselfRecord, ProfileState } from './state'

type ProfileContext = Context<ProfileState>

/** What a code proves: the right to change this. It counts for nothing else. */
export type CodePurpose = 'phone' | 'email' | 'password'
export type CodeWay = 'phone' | 'email'

interface CodeRequest extends Fields {
  purpose: CodePurpose
  way: CodeWay
  /** The new number or address. Without it the code goes to the member's own one. */
  to?: string
}

/** The fields that members change themselves. */
export interface PersonChanges extends Fields {
  sex?: number
  /** Of the picture's file. */
  headPortrait?: string
  headPortraitPath?: string
  summary?: string
}

/** The learning declaration goes along with every change: an older one would replace it. */
const declarations = createOwnDeeds<{ summary: string }>('declaration')
const OWN = 'own'
const upToDate = <T extends Pick<MyselfRecord, 'memberDetail'>>(record: T): T => ({
  ...record,
  memberDetail: declarations.laid(OWN, record.memberDetail),
})

/** Never rejects: without an answer the record stays as it was. */
export async function getMySelfMessage(context: ProfileContext): Promise<void> {
  const reply = await masked(context, () => http.get<MyselfRecord>(infoAPI().myself)).catch(
    () => undefined,
  )
  if (!reply?.id) return
  // Some servers write it as a figure.
  const phoneNumber = reply.phoneNumber ? String(reply.phoneNumber) : null
  context.commit('SET_MY_SELF_MESSAGE', { ...upToDate(reply), phoneNumber })
}

/** The back end clears the learning declaration of a record that comes without one, so that it always goes along. */
export async function setPersonMessage(
  context: ProfileContext,
  changes: PersonChanges,
): Promise<unknown> {
  return masked(context, async () => {
    const summary =
      changes.summary ||
      (upToDate(await context.dispatch('getMemberInfo')).memberDetail?.summary ?? '')
    const sent = { ...changes, summary }
    const reply = await http.put(infoAPI().changeMySelftMessage, sent)
    declarations.note(OWN, { summary })
    showChanges(context, sent)
    return reply
  })
}

/** Whatever shows the member shows them as they are now. */
function showChanges(
  { state, commit }: ProfileContext,
  { sex, summary, headPortraitPath }: PersonChanges,
): void {
  const detail = { summary, ...(headPortraitPath ? { headPortraitPath } : {}) }
  const self = state.profileMySelfMessage
  const center = state.profileCenterDatas
  const memberDetail = { ...self.memberDetail, ...detail }
  commit('SET_MY_SELF_MESSAGE', { ...self, ...(sex === undefined ? {} : { sex }), memberDetail })
  commit('PROFILE_SET_PROFILE_CENTER', {
    ...center,
    memberDetail: { ...center.memberDetail, ...detail },
  })
  const { currentUser } = rootVm.global
  if (currentUser && headPortraitPath) {
    rootVm.global.currentUser = { ...currentUser, headPortraitPath }
    outdateKept()
  }
}

/** Rejects for an address that another member has. */
export const checkEmailUniqueness = (
  context: ProfileContext,
  query: { email: string },
): Promise<unknown> => masked(context, () => http.get(infoAPI().checkEmailAvailable, query))

export interface UserPhone {
  id: Id
  phoneNumber: string
}

/** The member's further numbers. */
export const getUserPhoneList = async (_: ProfileContext, query?: Fields): Promise<UserPhone[]> =>
  listOf(await http.get<Listed<UserPhone>>(infoAPI().usePhoneNumberList, query))

/** Adds a number, with the code that was sent to it. */
export const saveUserPhone = (
  context: ProfileContext,
  phone: { phoneNumber: string; captcha: string },
): Promise<unknown> => masked(context, () => http.put(infoAPI().usePhoneNumberList, phone))

export const deletePhoneFn = (context: ProfileContext, { id }: { id: Id }): Promise<unknown> =>
  masked(context, () => http.delete(addressOf(infoAPI().usePhoneNumberList, id)))

/** Sends a code to a number that the member wants to add. */
export const sendPhoneMessageFn = (
  _: ProfileContext,
  fields: { phoneNumber: string },
): Promise<unknown> => http.post(infoAPI().sendPhoneMessage, fields)

/** Sends a code by SMS or mail, for a change of number, address or password. */
export const sendPhoneCode = (_: ProfileContext, fields: CodeRequest): Promise<unknown> =>
  http.post(infoAPI().sendPhoneCode, fields)

/** Proves the number or address that the member has. The change takes the proof, once. */
export const checkOldCaptcha = (
  _: ProfileContext,
  fields: { purpose: CodePurpose; captcha: string },
): Promise<{ proof: string }> => http.post(infoAPI().checkOldCaptcha, fields)

/** Changes that need to be proved, each with the codes that do. A first address counts once its mail is answered. */
export type ProvedChange =
  | { phoneNumber: string; captcha: string; proof: string }
  | { email: string; captcha: string; proof: string }
  | { pword: string; way: CodeWay; captcha: string }

export const pdateMemberInfo = (_: ProfileContext, change: ProvedChange): Promise<unknown> =>
  http.put(infoAPI().pdateMemberInfo, change)

export const changePhoneNumberFn = (_: ProfileContext, fields: Fields): Promise<unknown> =>
  http.post(infoAPI().changePhoneNumber, fields)

export const updatePerson = (_: ProfileContext, fields: Fields): Promise<unknown> =>
  http.put(infoAPI().updatePerson, fields)

export const getValidateCode = (_: ProfileContext, query: Fields): Promise<unknown> =>
  http.get(infoAPI().validateCode, query)

export const getEditAesDetail = (_: ProfileContext): Promise<unknown> =>
  http.get(infoAPI().getEditAesDetail)

export interface AdvertisementPicture {
  id: Id
  imagePath?: string
}

/** What the organisation shows in a certain place, if anything. */
export const getImgId = (_: ProfileContext, query: { type: number }): Promise<{ id?: Id }> =>
  http.get(infoAPI().about.getImgId, query)

export const getImgPath = async (
  _: ProfileContext,
  query: { advertisementConfigId: Id },
): Promise<AdvertisementPicture[]> =>
  listOf(await http.get<Listed<AdvertisementPicture>>(infoAPI().about.getImgPath, query))
