// @vitest-environment node
import { afterEach, beforeEach, expect, it } from 'vitest'
import { encipher } from './kernel/cipher'
import { type Demo, startDemo } from './server'

/**
 * Assigned anew before each test, so the helpers below read it when they are called and must not
 * keep a copy.
 */
let demo: Demo

// A fresh server for each test keeps failure counts, captchas and changed passwords from leaking
// into the next. Port 0 leaves the choice of a free port to the system, so requests start from
// `demo.url`.
beforeEach(async () => {
  demo = await startDemo({ port: 0 })
})

afterEach(() => demo.close())

/**
 * The presence of `fields` decides the method: with them a form is posted, without them it is a
 * GET. The body is parsed only if the reply calls itself JSON.
 */
async function ask(path: string, fields?: Record<string, string>, token?: string) {
  const reply = await fetch(demo.url + path, {
    method: fields ? 'POST' : 'GET',
    body: fields && new URLSearchParams(fields),
    headers: token ? { authorization: `Bearer__${token}` } : {},
  })
  const text = await reply.text()
  const isJson = reply.headers.get('content-type')?.includes('json')
  return { status: reply.status, body: isJson ? JSON.parse(text) : text }
}

function signIn(username: string, pword: string, more: Record<string, string> = {}) {
  const form = { username, pword, client_id: '999', terminal_type: '2', captcha: '', ...more }
  // An empty value stays empty instead of being enciphered, so the default `captcha` goes out as
  // an empty field.
  const sealed = Object.entries(form).map(([name, value]) => [name, value && encipher(value)])
  return ask('/oauth/api/v1/app-login', Object.fromEntries(sealed) as Record<string, string>)
}

async function captcha() {
  // This request has to be answered first, because it puts the solution into the state that the
  // next line reads.
  await ask('/oauth/api/v1/captcha?rid=r1')
  return { rid: 'r1', captcha: demo.state.account.captchas.get('r1')! }
}

it.each(['learner', 'nobody'])('counts the failures of "%s" up to the lock', async (name) => {
  const codes = []
  // The whole list is built before the loop starts, so the captcha is fetched before the first
  // failure.
  for (const more of [{}, {}, {}, await captcha()])
    codes.push((await signIn(name, 'wrong', more)).body.errorCode)
  codes.push((await signIn(name, 'wrong', await captcha())).body.errorCode)
  codes.push((await signIn(name, 'Learner-2026', await captcha())).body.errorCode)

  // The last code belongs to the learner's right password and still equals the one before. Both
  // names must give the same row.
  expect(codes).toEqual([90106, 90106, 90149, 90148, 90147, 90147])
})

it('takes each captcha once after three failures', async () => {
  for (let time = 0; time < 3; time++) await signIn('learner', 'wrong')
  const answer = await captcha()

  expect((await signIn('learner', 'Learner-2026')).body.errorCode).toBe(90104)
  expect((await signIn('learner', 'wrong', answer)).body.errorCode).toBe(90148)
  // The wrong password above has used up `answer`, so even the right one is refused with it.
  expect((await signIn('learner', 'Learner-2026', answer)).body.errorCode).toBe(20134)
  expect((await signIn('learner', 'Learner-2026', await captcha())).status).toBe(200)
})

it('refuses plain fields where they have to be enciphered', async () => {
  const reply = await ask('/oauth/api/v1/app-login', { username: 'learner', pword: 'Learner-2026' })

  expect(reply.status).toBe(400)
  expect(demo.state.faults).toHaveLength(1)
})

it('resets only the password of the account that was proved', async () => {
  const recovery = async (name: string) =>
    (await ask('/oauth/api/v1/app-confirm-member', { name, ...(await captcha()) })).body
      .id as string
  const mine = await recovery('learner')
  const other = await recovery('emma')
  await ask('/oauth/api/v1/verification-code', { id: mine, type: 'phone' })
  // The server is new, so the first message in the outbox is the code just requested.
  const code = demo.state.account.outbox[0]!.key
  const { proof } = (await ask('/oauth/api/v1/validate-phone-code', { id: mine, code })).body
  const reset = (id: string) =>
    ask('/oauth/api/v1/reset-password', { id, proof, pword: 'Changed-2026' })

  // The foreign id comes first: the same proof must still work for its own account afterwards.
  expect((await reset(other)).status).toBe(400)
  expect((await reset(mine)).status).toBe(200)
  expect((await signIn('learner', 'Changed-2026')).status).toBe(200)
  expect((await signIn('emma', 'Emma-2026')).status).toBe(200)
})

it('tells a session that was taken over apart from a visitor', async () => {
  const token = (await signIn('learner', 'Learner-2026')).body.access_token as string
  for (const session of demo.state.account.sessions.values()) session.endedBy = 90901

  expect(await ask('/api/v1/system/setting', undefined, token)).toMatchObject({
    status: 401,
    body: { errorCode: 90901 },
  })
  expect((await ask('/api/v1/system/setting')).status).toBe(200)
})
