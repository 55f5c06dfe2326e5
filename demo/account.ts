/*
 * Answers the account requests of a demo back end: sign-in by password, one-time code or WeChat
 * code, recovery, registration and consent for a desktop sign-in. It keeps everything in memory
 * under `state.account`, which the handlers change directly. Refusals are thrown, so the order of
 * the checks in a handler decides what is already used up when one fails. A password sign-in goes
 * through `failureCount`, `checkPassword` and `signIn`, which stores the session. Recovery by
 * phone runs `confirmMember`, `sendRecoveryCode`, `provePhone` and `resetPassword` in that order,
 * tied together by the id that the first one hands out.
 */
import { randomBytes, randomInt } from 'node:crypto'
import {
  type Ask,
  type MemberAsk,
  type Route,
  Refusal,
  Reply,
  member,
  open,
  sealed,
} from './kernel/kernel'
import { english } from './english'
import { type Member, createMembers, group } from './company/members'
import { captchaPicture } from './company/pictures'
import { refusal, required } from './kernel/refusals'

const minute = 60_000

export interface Session {
  member: Member
  /** 90901 or 90902 once the account was taken over from elsewhere. */
  endedBy?: number
}

/**
 * Sent by `sendCode` and used up by `checkCode`. The lifetime isn't kept here, because each caller
 * of `checkCode` brings its own.
 */
interface Code {
  text: string
  sentAt: number
  misses: number
}

export interface Letter {
  to: string
  text: string
  /** The code or the address in it. */
  key: string
  sentAt: number
}

/**
 * Applicants can't sign in: `findMember` looks through the members only. Their names and phone
 * numbers still count as taken in `register`.
 */
export interface Application {
  name: string
  fullName: string
  phoneNumber: string
  organizationCode: string
}

export interface AccountState {
  members: Member[]
  sessions: Map<string, Session>
  /** Failed sign-ins by typed account; unknown accounts count too, or they could be told apart. */
  failures: Map<string, { count: number; at: number }>
  /**
   * The text drawn, by the `rid` the client chose; `checkCaptcha` removes it at the first try.
   */
  captchas: Map<string, string>
  /**
   * Keyed by purpose and address, such as "recovery" and a phone number, so a code sent for one
   * purpose is no good for another.
   */
  codes: Map<string, Code>
  outbox: Letter[]
  /**
   * By the random id from `confirmMember`. `proof` is absent until `provePhone` has accepted the
   * phone code.
   */
  recoveries: Map<string, { member: Member; proof?: string }>
  /** One-time keys of the reset links sent by e-mail. */
  resetLinks: Map<string, { member: Member; sentAt: number }>
  applications: Application[]
  /** WeChat identity by member id. */
  weChats: Map<string, string>
  /**
   * Whole codes, not identities: the same identity can come again with another ending.
   */
  usedKeys: Set<string>
  /** Sign-ins waiting on a desktop for the phone's consent. */
  desktops: Map<string, { createdAt: number; confirmedBy?: string }>
  records: { memberId: string; query: Record<string, string> }[]
}

export const createState = (): AccountState => ({
  members: createMembers(),
  sessions: new Map(),
  failures: new Map(),
  captchas: new Map(),
  codes: new Map(),
  outbox: [],
  recoveries: new Map(),
  resetLinks: new Map(),
  applications: [],
  weChats: new Map([['member-1', 'linxiao']]),
  usedKeys: new Set(),
  desktops: new Map(),
  records: [],
})

/**
 * 12 bytes give 24 hexadecimal characters.
 */
const random = () => randomBytes(12).toString('hex')

/** Access tokens hold the separators of cookies and session tokens, as a real back end's may. */
export function signIn({ state }: Pick<Ask, 'state'>, who: Member) {
  // Checked before anything is stored, so a locked member gets no session and keeps the failure
  // count.
  if (who.locked) throw refusal('accountLocked')
  const token = `${random()}__${random()}==`
  state.account.sessions.set(token, { member: who })
  // `failureKey` files a member's failures under the id, so this clears them whether name, e-mail
  // or phone number was typed.
  state.account.failures.delete(who.id)
  return { access_token: token, token_type: 'Bearer', expires_in: 7, userid: who.id }
}

export function findMember({ state }: Ask, typed: string): Member | undefined {
  // Only the typed side is put in lower case, so the members' names and e-mail addresses have to
  // be stored in lower case to be found.
  const account = typed.trim().toLowerCase()
  if (!account) return undefined
  return state.account.members.find(({ name, email, phoneNumber }) =>
    [name, email, phoneNumber].includes(account),
  )
}

/** An empty name means the organisation that this site serves. */
export const isOurCompany = (name = '') =>
  ['', group.name, group.shortName, '青澜学院'].some((own) =>
    [own, english[own]].includes(name.trim()),
  )

export function checkCaptcha({ state: { account } }: Ask, rid = '', typed = '') {
  if (!typed) throw refusal('captchaMissing')
  const text = account.captchas.get(rid)
  // Removed before the comparison, so a picture is good for one try, right or wrong. An empty
  // answer is refused earlier and leaves it in place. An unknown `rid` gives undefined, which no
  // typed text equals.
  account.captchas.delete(rid)
  if (text?.toLowerCase() !== typed.toLowerCase()) throw refusal('codeWrong')
}

export function drawCaptcha({ query, state }: Ask) {
  const { rid } = required(query, 'rid')
  // The alphabet has 31 characters, and `randomInt(31)` gives 0 to 30; change both together. 0, 1,
  // I, L and O are left out, as they are easily mixed up.
  const text = Array.from(
    { length: 4 },
    () => '23456789ABCDEFGHJKMNPQRSTUVWXYZ'[randomInt(31)],
  ).join('')
  // Drawing again under the same `rid` replaces the text, so only the latest picture counts.
  state.account.captchas.set(rid, text)
  return new Reply('image/svg+xml', captchaPicture(text), { 'cache-control': 'no-store' })
}

export function sendCode(
  { state: { account }, now }: Ask,
  purpose: string,
  to: string,
  digits: number,
) {
  const key = `${purpose} ${to}`
  const last = account.codes.get(key)
  // The wait is per purpose and address: a registration code doesn't delay a recovery code to the
  // same phone.
  if (last && now - last.sentAt < minute) throw refusal('codeAskedTooSoon')
  // The upper bound is exclusive: 4 digits give 1000 to 9999. The first digit is never 0, so the
  // text has the full length without padding.
  const text = String(randomInt(10 ** (digits - 1), 10 ** digits))
  // Replaces the earlier code and starts again with no misses, which is the way out after three
  // wrong tries.
  account.codes.set(key, { text, sentAt: now, misses: 0 })
  // The newest letter stands first.
  account.outbox.unshift({
    to,
    text: `【青澜学院】验证码 ${text}，请勿告诉他人。`,
    key: text,
    sentAt: now,
  })
}

export function checkCode(
  { state: { account }, now }: Ask,
  purpose: string,
  to: string,
  typed: string,
  life: number,
) {
  const key = `${purpose} ${to}`
  const code = account.codes.get(key)
  if (!code) throw refusal('codeNotAsked')
  if (now - code.sentAt > life) throw refusal('codeExpired')
  // Stands before the comparison, so after three misses even the right text is refused until a new
  // code is sent.
  if (code.misses >= 3) throw refusal('codeWrongThreeTimes')
  if (code.text !== typed) {
    code.misses++
    // `misses` has already gone up: the first and second wrong tries give "codeWrong", the third
    // gives "codeWrongThreeTimes".
    throw refusal(code.misses < 3 ? 'codeWrong' : 'codeWrongThreeTimes')
  }
  // A code works once. Refusals leave it in place, so a mistyped one can be tried again.
  account.codes.delete(key)
}

/**
 * A member's name, e-mail and phone number share one count under the id; an unknown account is
 * counted under its trimmed, lower-case text.
 */
const failureKey = (ask: Ask, typed: string) =>
  findMember(ask, typed)?.id ?? typed.trim().toLowerCase()

function failureCount(ask: Ask, typed: string): number {
  // A locked member counts as 5, the limit at which sign-in is refused, whatever the map says.
  if (findMember(ask, typed)?.locked) return 5
  const failure = ask.state.account.failures.get(failureKey(ask, typed))
  // The hour runs from the latest failure, not the first. After it the count reads 0, and the next
  // failure starts again at 1.
  return failure && ask.now - failure.at < 60 * minute ? failure.count : 0
}

/**
 * Records one more failure and returns the refusal for the caller to throw. Failures 1 and 2 give
 * "passwordWrong", 3 "twoTriesLeft", 4 "oneTryLeft", and from 5 on "accountLocked". `locked` on
 * the member isn't set, so this lock ends with the hour in `failureCount`.
 */
function failed(ask: Ask, typed: string): Refusal {
  const count = failureCount(ask, typed) + 1
  ask.state.account.failures.set(failureKey(ask, typed), { count, at: ask.now })
  if (count >= 5) return refusal('accountLocked')
  if (count === 4) return refusal('oneTryLeft')
  return refusal(count === 3 ? 'twoTriesLeft' : 'passwordWrong')
}

function isDynamicPassword(ask: Ask, { phoneNumber }: Member, typed: string): boolean {
  // Compares first without `checkCode`, since a mistyped ordinary password would otherwise count
  // as a miss against the code. Only a matching text goes on, to be checked for age and used up.
  if (ask.state.account.codes.get(`dynamic ${phoneNumber}`)?.text !== typed) return false
  checkCode(ask, 'dynamic', phoneNumber, typed, 5 * minute)
  return true
}

/** The member whom account and password name; every failure counts towards the lock. */
function checkPassword(ask: Ask, username: string, pword: string, company = ''): Member {
  // A foreign company leaves `who` undefined, so the answer is the same as for a wrong password.
  const who = isOurCompany(company) ? findMember(ask, username) : undefined
  if (who && (who.password === pword || isDynamicPassword(ask, who, pword))) return who
  throw failed(ask, username)
}

function passwordSignIn(ask: Ask) {
  const { username, pword } = required(ask.body, 'username', 'pword', 'client_id', 'terminal_type')
  const count = failureCount(ask, username)
  // Refused before `failed` can run, so tries during the lock don't renew its hour.
  if (count >= 5) throw refusal('accountLocked')
  // From the fourth try on, a picture is needed too. A wrong picture text throws before the
  // password is looked at and doesn't count as a failure.
  if (count >= 3) checkCaptcha(ask, ask.body.rid, ask.body.captcha)
  return signIn(ask, checkPassword(ask, username, pword, ask.body.company_name))
}

/** Nobody learns here whether a number belongs to a member. */
function sendDynamicPassword(ask: Ask) {
  const { phoneNumber } = required(ask.body, 'phoneNumber')
  if (findMember(ask, phoneNumber)) sendCode(ask, 'dynamic', phoneNumber, 6)
  return {}
}

/**
 * First step of recovery. The captcha is checked before the member is looked up, so each lookup
 * costs a picture. The contact details go out masked: 12345678901 becomes 123****8901, and an
 * e-mail name keeps its first letter.
 */
function confirmMember(ask: Ask) {
  const { name } = required(ask.body, 'name')
  checkCaptcha(ask, ask.body.rid, ask.body.captcha)
  const who = isOurCompany(ask.body.companyName) ? findMember(ask, name) : undefined
  if (!who) throw refusal('accountUnknown')
  const id = random()
  ask.state.account.recoveries.set(id, { member: who })
  return {
    id,
    name: who.name,
    phoneNumber: who.phoneNumber.replace(/^(\d{3})\d+(\d{4})$/, '$1****$2'),
    email: who.email.replace(/^(.).*@/, '$1***@'),
  }
}

/**
 * Shared by the later recovery steps. An id that is unknown, or already spent by `resetPassword`,
 * is refused as expired.
 */
function recoveryOf({ state, body }: Ask) {
  const { id } = required(body, 'id')
  const recovery = state.account.recoveries.get(id)
  if (!recovery) throw refusal('codeExpired')
  return recovery
}

function sendRecoveryCode(ask: Ask) {
  const { member: who } = recoveryOf(ask)
  const { type } = required(ask.body, 'type')
  if (type === 'phone') {
    // The code goes to the number on record, not to one from the request.
    sendCode(ask, 'recovery', who.phoneNumber, 4)
    return {}
  }
  if (type !== 'email') throw new Refusal(900000, 'type is "phone" or "email"')
  const key = random()
  const { outbox, resetLinks } = ask.state.account
  resetLinks.set(key, { member: who, sentAt: ask.now })
  const link = `${ask.origin}/demo/reset?key=${key}`
  outbox.unshift({
    to: who.email,
    text: '【青澜学院】请在 24 小时内重置密码：',
    key: link,
    sentAt: ask.now,
  })
  return {}
}

function provePhone(ask: Ask) {
  const recovery = recoveryOf(ask)
  const { code } = required(ask.body, 'code')
  checkCode(ask, 'recovery', recovery.member.phoneNumber, code, 5 * minute)
  // `resetPassword` wants this value back; proving the phone again replaces it.
  recovery.proof = random()
  return { proof: recovery.proof }
}

export function changePassword({ state: { account } }: Ask, who: Member, password: string) {
  // Thrown before any change, so a refused password leaves lock and failures as they were.
  if (password === who.password) throw refusal('samePassword')
  who.password = password
  who.initialPassword = false
  // A new password also lifts the lock, and the count goes with it; otherwise `failureCount` could
  // still refuse the next sign-in.
  who.locked = false
  account.failures.delete(who.id)
}

function resetPassword(ask: Ask) {
  const { id, proof, pword } = required(ask.body, 'id', 'proof', 'pword')
  const recovery = recoveryOf(ask)
  // Without `provePhone` the stored proof is undefined, which no string equals.
  if (recovery.proof !== proof) throw refusal('codeExpired')
  changePassword(ask, recovery.member, pword)
  // Comes after the change: if the new password equals the old one, the recovery survives and
  // another can be tried.
  ask.state.account.recoveries.delete(id)
  return {}
}

function changeInitialPassword(ask: MemberAsk) {
  changePassword(ask, ask.member, required(ask.body, 'pword').pword)
  return {}
}

function sendRegistrationCode(ask: Ask) {
  const { phoneNumber } = required(ask.body, 'phoneNumber')
  checkCaptcha(ask, ask.body.rid, ask.body.captcha)
  if (!isOurCompany(ask.body.companyName)) throw refusal('companyUnknown')
  sendCode(ask, 'registration', phoneNumber, 6)
  return {}
}

function register(ask: Ask) {
  const form = required(
    ask.body,
    'name',
    'fullName',
    'phoneNumber',
    'captcha',
    'pword',
    'organizationCode',
  )
  const { members, applications } = ask.state.account
  const { name, fullName, phoneNumber, organizationCode } = form
  if (!isOurCompany(ask.body.companyName)) throw refusal('companyUnknown')
  // Waiting applications count as well, so two people can't apply for the same name or number.
  const known = [...members, ...applications]
  if (known.some((one) => one.name === name)) throw refusal('accountUsed')
  if (known.some((one) => one.phoneNumber === phoneNumber)) throw refusal('phoneUsed')
  // Here `captcha` holds the code sent to the phone, not the text of a picture. It is checked
  // last, so a taken name or number doesn't use it up.
  checkCode(ask, 'registration', phoneNumber, form.captcha, 2 * minute)
  applications.push({ name, fullName, phoneNumber, organizationCode })
  return {}
}

/**
 * One-time codes of other services read "who.anything"; when "anything" is a time in milliseconds,
 * the code lasts five minutes from then. Gives the "who", or nothing for a stale code.
 */
export function readKey({ state, now }: Ask, key: string): string | undefined {
  // "linxiao.test" gives "linxiao" and has no time limit, as "test" isn't 13 digits. A key without
  // a dot gives nothing.
  const [who, issued] = key.split('.')
  const isStale = /^\d{13}$/.test(issued ?? '') && now - Number(issued) > 5 * minute
  return who && issued && !isStale && !state.account.usedKeys.has(key) ? who : undefined
}

/**
 * Only reads the code. The callers add it to `usedKeys` once they have succeeded.
 */
function weChatIdentity(ask: Ask, code: string): string {
  const identity = readKey(ask, code)
  if (!identity) throw refusal('weChatRefused')
  return identity
}

function weChatSignIn(ask: Ask) {
  const { weChat_code: code } = required(
    ask.body,
    'weChat_code',
    'company_id',
    'state',
    'client_id',
  )
  const { members, weChats, usedKeys } = ask.state.account
  const identity = weChatIdentity(ask, code)
  const who = members.find(({ id }) => weChats.get(id) === identity)
  // An unbound code stays good, because the binding form sends it again.
  if (!who) throw refusal('weChatUnbound')
  usedKeys.add(code)
  return signIn(ask, who)
}

function bindWeChat({ state: { account } }: Ask, who: Member, identity: string) {
  // An identity belongs to one member at most, which `weChatSignIn` relies on when it takes the
  // first match. Binding one's own identity again is allowed, and a new one replaces the old.
  const isTaken = [...account.weChats].some(([id, bound]) => bound === identity && id !== who.id)
  if (isTaken) throw refusal('weChatBoundElsewhere')
  account.weChats.set(who.id, identity)
}

function weChatBindingSignIn(ask: Ask) {
  const form = required(ask.body, 'weChat_code', 'company_name', 'username', 'pword', 'client_id')
  // Read before the password, so a stale code doesn't add to the failed sign-ins.
  const identity = weChatIdentity(ask, form.weChat_code)
  if (failureCount(ask, form.username) >= 5) throw refusal('accountLocked')
  const who = checkPassword(ask, form.username, form.pword, form.company_name)
  bindWeChat(ask, who, identity)
  // Marked only after the binding, so a wrong password or a taken identity leaves the code good
  // for another try.
  ask.state.account.usedKeys.add(form.weChat_code)
  return signIn(ask, who)
}

function weChatBinding(ask: MemberAsk) {
  const { weChat_code: code } = required(ask.body, 'weChat_code')
  bindWeChat(ask, ask.member, weChatIdentity(ask, code))
  ask.state.account.usedKeys.add(code)
  return {}
}

function confirmDesktop(ask: MemberAsk) {
  const desktop = ask.state.account.desktops.get(required(ask.body, 'id').id)
  if (!desktop) throw refusal('tryAgain')
  // A consent is given once and within two minutes of the desktop's request.
  if (desktop.confirmedBy || ask.now - desktop.createdAt > 2 * minute) throw refusal('codeExpired')
  desktop.confirmedBy = ask.member.id
  return {}
}

const oauth = '/oauth/api/v1'

export const routes: Route[] = [
  open('GET', `${oauth}/captcha`, drawCaptcha),
  sealed('POST', `${oauth}/app-login`, passwordSignIn),
  open('GET', `${oauth}/token/app-error-count`, (ask) => ({
    count: failureCount(ask, ask.query.username ?? ''),
  })),
  open('POST', `${oauth}/app-dynamic-password`, sendDynamicPassword),
  open('POST', `${oauth}/token/:client/:token`, ({ params, state }) => {
    state.account.sessions.delete(params.token!)
    return {}
  }),
  member('POST', `${oauth}/login-record`, ({ member: { id }, query, state }) => {
    state.account.records.push({ memberId: id, query })
    return {}
  }),

  open('POST', `${oauth}/app-confirm-member`, confirmMember),
  open('POST', `${oauth}/verification-way`, (ask) => {
    // Checks only that the recovery exists and a type was given; nothing is sent until
    // `sendRecoveryCode`.
    recoveryOf(ask)
    required(ask.body, 'type')
    return {}
  }),
  open('POST', `${oauth}/verification-code`, sendRecoveryCode),
  open('POST', `${oauth}/validate-phone-code`, provePhone),
  open('POST', `${oauth}/reset-password`, resetPassword),
  member('POST', '/api/v1/human/member/update-person-pwd', changeInitialPassword),

  open('POST', `${oauth}/register-verification-code`, sendRegistrationCode),
  sealed('POST', `${oauth}/app-register`, register),

  sealed('POST', `${oauth}/app-login-weChat`, weChatSignIn),
  sealed('POST', `${oauth}/app-weChat-binding-login`, weChatBindingSignIn),
  member('POST', `${oauth}/app-weChat-binding`, weChatBinding),
  member('POST', `${oauth}/weChat-untying`, ({ member: { id }, state }) => {
    // Frees the identity for another member; without a binding it does nothing.
    state.account.weChats.delete(id)
    return {}
  }),
  member('POST', `${oauth}/qr-code`, confirmDesktop),
]
