/*
 * Signs members in by face and lets them store, look up or remove their own. Storing takes two
 * calls: provePassword opens five minutes for the member, then storeFace uses up that proof and
 * saves the face. Sign-in looks for an equal text among the stored faces, which is why storeFace
 * refuses one that belongs to somebody else.
 */
import { isOurCompany, signIn } from './account'
import { type Ask, type MemberAsk, type Route, member, open } from './kernel/kernel'
import { group } from './company/members'
import { refusal, required } from './kernel/refusals'

export interface FaceState {
  /** The native shell's capture text by member id; the same text stands for the same face. */
  faces: Map<string, string>
  /** Until when a member who proved the password may change the face. */
  proofs: Map<string, number>
}

export const createState = (): FaceState => ({ faces: new Map(), proofs: new Map() })

function faceSignIn(ask: Ask) {
  const { companyName, face } = required(ask.body, 'companyName', 'face')
  if (!isOurCompany(companyName)) throw refusal('companyUnknown')
  // The map is keyed by member, so the search goes by value. Without a match id is undefined, no
  // member is found and the refusal below follows.
  const [id] = [...ask.state.face.faces].find(([, known]) => known === face) ?? []
  const who = ask.state.account.members.find((one) => one.id === id)
  if (!who) throw refusal('faceUnknown')
  return signIn(ask, who)
}

function provePassword(ask: MemberAsk) {
  const isRight = required(ask.body, 'password').password === ask.member.password
  if (isRight) ask.state.face.proofs.set(ask.member.id, ask.now + 5 * 60_000)
  return { result: isRight }
}

function storeFace(ask: MemberAsk) {
  const { face } = required(ask.body, 'face')
  const { faces, proofs } = ask.state.face
  const { id } = ask.member
  // Without a proof the time counts as 0 and is long past.
  if ((proofs.get(id) ?? 0) < ask.now) throw refusal('passwordWrong')
  if ([...faces].some(([owner, known]) => known === face && owner !== id))
    throw refusal('faceOfAnother')
  // Used up only after both checks, so a refused face leaves the proof for another try.
  proofs.delete(id)
  faces.set(id, face)
  return {}
}

const human = '/api/v1/human/face'

export const routes: Route[] = [
  open('GET', '/oauth/api/v1/validate-company-face', ({ query }) =>
    query.companyName && isOurCompany(query.companyName)
      ? { found: true, id: group.id }
      : { found: false },
  ),
  open('POST', '/oauth/api/v1/app-login-face', faceSignIn),
  member('GET', `${human}/get-face`, (ask) => ({
    exists: ask.state.face.faces.has(ask.member.id),
  })),
  member('GET', `${human}/empty-face`, (ask) => {
    // delete returns false when no face was stored.
    if (!ask.state.face.faces.delete(ask.member.id)) throw refusal('faceUnknown')
    return {}
  }),
  member('PUT', `${human}/accessSecret-validate`, provePassword),
  member('PUT', `${human}/addOrUpdate-face`, storeFace),
]
