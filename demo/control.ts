/*
 * Lets a tester steer the running demo and see what it would have sent out. `control` applies a
 * command to the shared state and answers with the same view that `look` gives; the small HTML
 * pages show the outbox and finish what its links begin, a new password or a confirmed email
 * address. The desktop routes register a sign-in page and report its record. Handlers work on the
 * state in `ask`, so what one changes the next request finds.
 */
import { changePassword } from './account'
import { createState } from './index'
import type { Disturbance } from './kernel/disturbances'
import { type Ask, type Route, Refusal, Reply, open } from './kernel/kernel'
import { type LiveCommand, direct } from './live/room'
import type { Member } from './company/members'
import { refusal, required } from './kernel/refusals'
import { takeEmail } from './person'

export interface Command {
  disturb?: Disturbance[]
  /** Ends every session of an account as if it had signed in elsewhere. */
  kick?: { username: string; code?: 90901 | 90902 }
  /** Puts the clock forward by so many seconds. */
  advance?: number
  /** Overwrites fields of a member record. */
  change?: { username: string; fields: Partial<Member> }
  /** Values of the organisation's rules by key. */
  rules?: Record<string, unknown>
  /** What the lecturer does in a live room. */
  live?: LiveCommand
  /** Forgets everything since the start, accounts and sessions included. */
  reset?: boolean
}

function control(ask: Ask) {
  const { state } = ask
  const { disturb, kick, advance, change, rules, live, reset } = ask.json as Command
  // Reset comes first so that the other orders of the same command meet the fresh state. The state
  // object is refilled and not replaced, because others hold it; its ticket key and company are
  // handed on to the new state.
  if (reset) Object.assign(state, createState(state.ticketKey, state.company))
  const memberOf = (username: string) => {
    const who = state.account.members.find(({ name }) => name === username)
    if (!who) throw refusal('accountUnknown')
    return who
  }
  if (live) direct(ask, live)
  // The list replaces the former one, so an empty list ends all disturbances.
  if (disturb) state.control.disturbances = disturb
  // Seconds are added up as milliseconds over several commands: 60 and then 30 make 90,000.
  if (advance) state.control.ahead += advance * 1000
  // This runs before `kick`, so after a change of `name` the kick must use the new one. An unknown
  // name throws here, and the steps above have already taken effect by then.
  if (change) Object.assign(memberOf(change.username), change.fields)
  for (const [key, value] of Object.entries(rules ?? {})) state.system.rules.set(key, value)
  if (kick) {
    const who = memberOf(kick.username)
    // Sessions are marked and stay in the map. They are matched by the member object itself, so
    // every session of that account is ended, on whatever device.
    for (const session of state.account.sessions.values())
      if (session.member === who) session.endedBy = kick.code ?? 90901
  }
  return look(ask)
}

/**
 * The captchas are a Map, which JSON would write as an empty object, hence the conversion.
 */
const look = ({ state }: Ask) => ({
  captchas: Object.fromEntries(state.account.captchas),
  outbox: state.account.outbox,
  unknown: state.unknown,
  faults: state.faults,
  disturbances: state.control.disturbances,
})

const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/**
 * Title and content go in as markup. Nothing is to be stored by the browser, since the outbox
 * changes and its pages carry keys.
 */
const page = (title: string, content: string) =>
  new Reply(
    'text/html; charset=utf-8',
    `<!doctype html><html lang="zh"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${title}</title><style>body{font:16px/1.6 system-ui,sans-serif;max-width:640px;margin:0 auto;padding:24px;background:#f4f6f9;color:#1d2b3a}section,form{background:#fff;border-radius:12px;padding:16px;margin:12px 0}b{font-size:20px;word-break:break-all}small{color:#76869a}input,button{font:inherit;padding:10px;border:1px solid #ccd5e0;border-radius:8px}button{background:#0b63e5;color:#fff}</style><h1>${title}</h1>${content}</html>`,
    { 'cache-control': 'no-store' },
  )

function outbox({ state: { account } }: Ask) {
  const letters = account.outbox.map(({ to, text, key, sentAt }) => {
    const shown = key.startsWith('http') ? `<a href="${key}">${key}</a>` : key
    const time = new Date(sentAt).toLocaleTimeString('zh-CN')
    return `<section><small>${escaped(to)} · ${time}</small><br>${escaped(text)}<br><b>${shown}</b></section>`
  })
  return page('演示发件箱', letters.join('') || '<p>还没有发出短信或邮件。</p>')
}

function resetForm({ query }: Ask) {
  // The key is not checked when the form is shown; an old link is refused when the form is sent.
  // The form names no address, so it posts to the one it came from, where `resetByLink` reads both
  // fields.
  const key = escaped(query.key ?? '')
  return page(
    '重置密码',
    `<form method="post"><input type="hidden" name="key" value="${key}"><input type="password" name="pword" minlength="6" required placeholder="新密码"> <button>确认</button></form>`,
  )
}

function confirmEmail(ask: Ask) {
  const { key } = required(ask.query, 'key')
  takeEmail(ask, key)
  return page('邮箱已激活', '<p>现在可以用这个邮箱登录和找回密码。</p>')
}

function resetByLink(ask: Ask) {
  const { key, pword } = required(ask.body, 'key', 'pword')
  const link = ask.state.account.resetLinks.get(key)
  // An unknown key and one older than 24 hours, 86,400,000 ms, get the same refusal.
  if (!link || ask.now - link.sentAt > 24 * 3_600_000) throw refusal('linkExpired')
  changePassword(ask, link.member, pword)
  // A link works once. It is removed after the change, so if `changePassword` throws, the member
  // can try again with the same link.
  ask.state.account.resetLinks.delete(key)
  return page('密码已重置', '<p>请返回学习平台，用新密码登录。</p>')
}

/** Stands for the sign-in page of a desktop browser, which shows `code` for the phone to scan. */
function desktop({ state: { account }, now, origin }: Ask) {
  // Counting gives unique ids as long as no entry is ever removed from the map.
  const id = `desktop-${account.desktops.size + 1}`
  account.desktops.set(id, { createdAt: now })
  return { id, code: `${origin}/app/wechat/#/pclogin?id=${id}` }
}

export const routes: Route[] = [
  open('GET', '/demo/outbox', outbox),
  open('GET', '/demo/reset', resetForm),
  open('POST', '/demo/reset', resetByLink),
  open('GET', '/demo/email', confirmEmail),
  open('GET', '/demo/control', look),
  open('POST', '/demo/control', control),
  open('POST', '/demo/desktop', desktop),
  open('GET', '/demo/desktop/:id', ({ params, state }) => {
    const found = state.account.desktops.get(params.id!)
    if (!found) throw new Refusal(404, 'no such desktop', 404)
    return found
  }),
]
