/*
 * Lets members see and change their own record, with proof for whatever they sign in with. To
 * replace a phone number or e-mail address, a member has a code sent to the old one, trades it for
 * a proof, has a second code sent to the new one, and hands in both. A first e-mail address is
 * confirmed by a link instead, and a password needs one code. The keys made by use tie these
 * requests together, so sender and checker must build them alike. Codes live in the account state;
 * proofs, waiting e-mails and further phones live in this one.
 */
import { randomBytes } from 'node:crypto'
import { changePassword, checkCode, sendCode } from './account'
import type { Member } from './company/members'
import { type Ask, type MemberAsk, type Route, Refusal, member } from './kernel/kernel'
import { refusal, required } from './kernel/refusals'

const minute = 60_000

/** What members see and change of their own record. */
export const createState = () => ({
  /** By member and purpose: the old number or address is proved, until the time. */
  proofs: new Map<string, { proof: string; until: number }>(),
  /** First e-mail addresses that wait for their link to be opened. */
  emails: new Map<string, { member: Member; email: string; sentAt: number }>(),
  phones: [] as { id: string; memberId: string; phoneNumber: string }[],
})

/**
 * The tempField shows an e-mail address with only its first two characters before the @, so
 * "learner" becomes "le***".
 */
const detail = ({ member: who, state }: MemberAsk) => ({
  id: who.id,
  name: who.name,
  fullName: who.fullName,
  sex: who.sex,
  phoneNumber: who.phoneNumber,
  email: who.email,
  tempField: who.email.replace(/^(.{2}).*@/, '$1***@'),
  unionId: state.account.weChats.get(who.id) ?? null,
  majoyPosition: { id: `job-${who.id}`, name: who.jobName },
  job: null,
  organization: who.organization,
  compOrganization: who.companyOrganization,
  memberDetail: {
    headPortraitPath: who.headPortraitPath,
    sex: who.sex,
    summary: who.summary ?? null,
    credentialValue: '3101**********4218',
  },
})

/** Only what needs no proof; a declaration that is missing is cleared. */
function update(ask: MemberAsk) {
  // The check looks for the mere presence of a name, so even an empty phoneNumber is refused. It
  // comes before the first write, which leaves the record untouched on refusal. An empty sex or
  // portrait keeps the old value, unlike the summary, which is cut to 200 characters.
  const { body, member: who } = ask
  if (['phoneNumber', 'email', 'password', 'pword'].some((name) => name in body))
    throw new Refusal(90001, 'needs a proof')
  if (body.sex) who.sex = Number(body.sex)
  if (body.headPortraitPath) who.headPortraitPath = body.headPortraitPath
  who.summary = (body.summary ?? '').slice(0, 200)
  return detail(ask)
}

/**
 * Whatever is not "email" counts as the phone.
 */
const ownAddress = (who: Member, way: string) => (way === 'email' ? who.email : who.phoneNumber)

function refuseUsed({ state: { account, person } }: Ask, way: string, address: string): void {
  // The member's own present address counts as used too. Further phones block a number just as
  // main ones do; e-mail has no such second list.
  const isUsed =
    account.members.some((one) => ownAddress(one, way) === address) ||
    (way === 'phone' && person.phones.some(({ phoneNumber }) => phoneNumber === address))
  if (isUsed) throw refusal(way === 'email' ? 'emailUsed' : 'phoneUsed')
}

/** What a code is good for: another purpose, way or member has codes of its own. */
const use = (who: Member, purpose: string, isNew = false) =>
  `${who.id} ${purpose}${isNew ? ' new' : ''}`

function sendOwnCode(ask: MemberAsk) {
  // With "to", the code goes to a new address and is kept under the key ending in "new". Without
  // it, the code goes to the address on record, under the purpose alone. The two can therefore
  // never stand in for each other.
  const { purpose, way } = required(ask.body, 'purpose', 'way')
  const { to } = ask.body
  if (!['phone', 'email'].includes(way)) throw new Refusal(90001, 'way is "phone" or "email"')
  if (to) {
    // changeAddress later looks for the code under the way itself, so a new phone number must come
    // with the purpose "phone".
    if (purpose !== way) throw new Refusal(90001, 'a new address of another kind')
    refuseUsed(ask, way, to)
    sendCode(ask, use(ask.member, purpose, true), to, 4)
    return {}
  }
  const own = ownAddress(ask.member, way)
  if (!own) throw refusal('fieldMissing')
  sendCode(ask, use(ask.member, purpose), own, 4)
  return {}
}

function proveOld(ask: MemberAsk) {
  const { purpose, captcha } = required(ask.body, 'purpose', 'captcha')
  // The purpose serves as the way here, and changeAddress finds the proof under this same key. A
  // second proof for the same purpose replaces the first.
  const key = use(ask.member, purpose)
  checkCode(ask, key, ownAddress(ask.member, purpose), captcha, 2 * minute)
  const proof = randomBytes(12).toString('hex')
  ask.state.person.proofs.set(key, { proof, until: ask.now + 15 * minute })
  return { proof }
}

function changeAddress(ask: MemberAsk, way: 'phone' | 'email', address: string): void {
  const { body, member: who, now, state } = ask
  // The order matters. A used address is refused first, then a missing, wrong or late proof. A
  // member without an old address needs no proof: a first e-mail leaves for the link, a first
  // phone number goes on to its code.
  refuseUsed(ask, way, address)
  const old = ownAddress(who, way)
  const proved = state.person.proofs.get(use(who, way))
  if (old && (!proved || proved.proof !== body.proof || now > proved.until))
    throw refusal('codeExpired')
  if (way === 'email' && !old) return askByMail(ask, address)
  checkCode(ask, use(who, way, true), address, body.captcha ?? '', 2 * minute)
  // A proof serves for one change. It is removed only after the new code has passed, so a mistyped
  // code does not cost the member the proof.
  state.person.proofs.delete(use(who, way))
  if (way === 'email') who.email = address
  else who.phoneNumber = address
}

function askByMail({ member: who, now, origin, state }: MemberAsk, email: string): void {
  const key = randomBytes(12).toString('hex')
  // The entry keeps the member object itself, which is how takeEmail can write to the record
  // without anyone being signed in.
  state.person.emails.set(key, { member: who, email, sentAt: now })
  const text = '【青澜学院】请在 24 小时内激活邮箱：'
  const link = `${origin}/demo/email?key=${key}`
  state.account.outbox.unshift({ to: email, text, key: link, sentAt: now })
}

export function takeEmail(ask: Ask, key: string): void {
  const waiting = ask.state.person.emails.get(key)
  if (!waiting || ask.now - waiting.sentAt > 24 * 60 * minute) throw refusal('linkExpired')
  // Someone else may have taken the address since the link was sent, so it is checked again. The
  // entry goes only after the change, which makes the link work once.
  refuseUsed(ask, 'email', waiting.email)
  waiting.member.email = waiting.email
  ask.state.person.emails.delete(key)
}

function changeProved(ask: MemberAsk) {
  const { body, member: who, state } = ask
  // One request makes one change: if a phone number and an e-mail address both come, only the
  // phone number is handled.
  if (body.phoneNumber) changeAddress(ask, 'phone', body.phoneNumber)
  else if (body.email) changeAddress(ask, 'email', body.email)
  else {
    const { pword, way, captcha } = required(body, 'pword', 'way', 'captcha')
    const [purpose, own] = [use(who, 'password'), ownAddress(who, way)]
    // Read before checkCode, because the code must be at hand to be put back if the new password
    // is refused.
    const code = state.account.codes.get(`${purpose} ${own}`)
    checkCode(ask, purpose, own, captcha, 2 * minute)
    try {
      changePassword(ask, who, pword)
    } catch (refused) {
      // The code was right: it stays good for another password.
      state.account.codes.set(`${purpose} ${own}`, code!)
      throw refused
    }
  }
  return {}
}

function addPhone(ask: MemberAsk) {
  const { phoneNumber, captcha } = required(ask.body, 'phoneNumber', 'captcha')
  refuseUsed(ask, 'phone', phoneNumber)
  // The purpose "further" matches the route that sends this code, and keeps it apart from codes
  // for the main number.
  checkCode(ask, use(ask.member, 'further'), phoneNumber, captcha, 5 * minute)
  const { phones } = ask.state.person
  phones.push({ id: `phone-${phones.length + 1}`, memberId: ask.member.id, phoneNumber })
  return {}
}

const api = '/api/v1/human'

export const routes: Route[] = [
  member('GET', `${api}/member/edit-detail`, detail),
  member('PUT', `${api}/member/update-person`, update),
  member('POST', `${api}/member/verification-pass-code`, sendOwnCode),
  member('POST', `${api}/member/check-old-captcha`, proveOld),
  member('PUT', `${api}/member/update-member-info`, changeProved),
  member('GET', `${api}/member/check-email`, (ask) => {
    refuseUsed(ask, 'email', required(ask.query, 'email').email)
    return {}
  }),
  member('GET', `${api}/member-phone`, ({ member: who, state }) =>
    state.person.phones.filter(({ memberId }) => memberId === who.id),
  ),
  member('POST', `${api}/member/verification-code`, (ask) => {
    const { phoneNumber } = required(ask.body, 'phoneNumber')
    refuseUsed(ask, 'phone', phoneNumber)
    sendCode(ask, use(ask.member, 'further'), phoneNumber, 6)
    return {}
  }),
  member('PUT', `${api}/member-phone`, addPhone),
  member('DELETE', `${api}/member-phone/:id`, ({ member: who, params, state }) => {
    const { phones } = state.person
    // Both id and owner must match, so another member's number gets the same 404 as an unknown
    // one. Without the check below, splice would take -1 and remove the last entry.
    const place = phones.findIndex(({ id, memberId }) => id === params.id && memberId === who.id)
    if (place < 0) throw new Refusal(404, 'no such number', 404)
    phones.splice(place, 1)
    return {}
  }),
]
