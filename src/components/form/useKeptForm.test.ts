/*
 * Mounts small apps whose setup opens a kept form, acts on it as a member would, and compares the
 * form with a pretended server or with the draft on the device. Opening and sending are
 * asynchronous, so the tests move a faked clock on before they look. Failures meant for the member
 * land in a mock. Drafts are told apart by kind and object, so each test uses a kind of its own.
 */
import { createApp } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openWork } from '@/commons/keeping/work'
import { HttpFailure, NotArrived, UnknownOutcome } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import { useKeptForm } from './useKeptForm'

/**
 * Vitest moves vi.mock above the imports, so the mock that its factory uses has to be hoisted too.
 */
const said = vi.hoisted(() => vi.fn(async (_failure: unknown) => {}))
vi.mock('@/commons/screen/feedback', () => ({ toastFailure: said, HeldBack: Error }))

const LOST = new HttpFailure(502)
/**
 * A clear refusal is never looked up on the server. Otherwise the row with 'theirs' would pass for
 * arrived, because the text there no longer equals 'old'.
 */
const REFUSED = new HttpFailure(400)

beforeEach(() => {
  vi.useFakeTimers()
  said.mockClear()
  const global = { currentUser: { id: 'a' } }
  Object.assign(rootVm, { $store: { state: { login: { isLogin: true } } }, global })
})
afterEach(() => void vi.useRealTimers())

test.each<[string, string, HttpFailure | undefined, unknown]>([
  ['arrived', 'new', LOST, undefined],
  ['arrived, and the server cleaned it', '<b>new</b>', LOST, undefined],
  ['got lost on its way', 'old', LOST, NotArrived],
  ['was refused', 'old', REFUSED, HttpFailure],
  ['was refused, while another device changed the text', 'theirs', REFUSED, HttpFailure],
  ['arrived, and nobody can look', '', LOST, UnknownOutcome],
])('an edit that %s', async (about, after, failure, why) => {
  let there = 'old'
  const read = async () => {
    // Opening the form and the reading before the post still find 'old'. Only the post empties
    // this, so just the look afterwards fails.
    if (!there) throw new HttpFailure(0)
    return { text: there }
  }
  let kept!: ReturnType<typeof useKeptForm<{ text: string }>>
  const setup = () => {
    kept = useKeptForm('text', () => [about], { text: '' }, { read })
    return () => undefined
  }
  createApp({ setup }).mount(document.createElement('div'))
  await vi.advanceTimersByTimeAsync(5000)
  expect(kept.form.text).toBe('old')

  kept.form.text = 'new'
  // Not awaited yet: a pause between tries runs on the faked clock, which has to be moved on
  // first.
  const sending = kept.send(async () => {
    there = after
    throw failure
  }, '')
  await vi.advanceTimersByTimeAsync(5000)
  expect(await sending).toBe(!why)
  // Compares the exact class, as an instanceof check would also accept a subclass.
  expect(said.mock.calls.map(([reason]) => (reason as object).constructor)).toEqual(
    why ? [why] : [],
  )
  expect(kept.form.text).toBe('new')
})

test('a draft that an older client kept with a session in it is cleaned, sent and forgotten', async () => {
  const token = '0123456789abcdef01234567'
  const work = await openWork<{ text: string }>('old', 1)
  await work.put('text', `<p>看<img src="/f?id=1&amp;access_token=${token}">图</p>`)
  let kept!: ReturnType<typeof useKeptForm<{ text: string }>>
  const setup = () => {
    kept = useKeptForm('old', () => [1], { text: '' })
    return () => undefined
  }
  createApp({ setup }).mount(document.createElement('div'))
  await vi.advanceTimersByTimeAsync(5000)
  expect(kept.form.text).toBe('<p>看图</p>')
  expect(work.parts.text).toBe('<p>看图</p>')

  kept.form.text += `见 /f?access_token=${token}&id=2`
  // Nothing is awaited in between: the sync watch on the field puts a cleaned copy into the draft,
  // and the sync watch on the draft's parts shows that copy in the form.
  expect(kept.form.text).toBe('<p>看图</p>见 /f?access_token=&id=2')
  const sending = kept.send(async () => {}, '')
  await vi.advanceTimersByTimeAsync(5000)
  expect(await sending).toBe(true)
  expect(work.parts.text).toBeUndefined()
})

test('what is known otherwise is shown, and kept only once the member writes it', async () => {
  const open = async (phone: string) => {
    let kept!: ReturnType<typeof useKeptForm<{ phone: string; mail: string }>>
    const setup = () => {
      kept = useKeptForm('signUp', () => ['known'], { phone: '', mail: '' })
      return () => undefined
    }
    const app = createApp({ setup })
    app.mount(document.createElement('div'))
    await vi.advanceTimersByTimeAsync(5000)
    kept.suggest({ phone, mail: 'a@b.c' })
    return { app, form: kept.form }
  }
  const first = await open('61234567')
  expect(first.form).toEqual({ phone: '61234567', mail: 'a@b.c' })
  // Keeps the mail alone: the phone still equals what was suggested, so keepOwn passes over it and
  // the second form can show another one.
  first.form.mail = 'own@b.c'
  await vi.advanceTimersByTimeAsync(5000)
  first.app.unmount()
  const { form } = await open('69999999')
  expect(form).toEqual({ phone: '69999999', mail: 'own@b.c' })
})

test('what comes or is typed before the form has opened joins what was kept', async () => {
  const draft = await openWork<{ title: string; text: string }>('early', 1)
  await draft.put('title', 'old')
  await draft.put('text', 'kept')
  let kept!: ReturnType<typeof useKeptForm<{ title: string; text: string }>>
  const setup = () => {
    kept = useKeptForm('early', () => [1], { title: '', text: '' })
    // The draft isn't open yet, so this waits in a queue and later gets the kept text: 'kept'
    // becomes 'kept picture'.
    kept.change(({ text }) => ({ text: `${text} picture` }))
    // Can't be kept yet either. Once the draft is there, load finds that the title differs from
    // the empty form and puts it over 'old'.
    kept.form.title = 'new'
    return () => undefined
  }
  createApp({ setup }).mount(document.createElement('div'))
  await vi.advanceTimersByTimeAsync(5000)
  expect(kept.form).toEqual({ title: 'new', text: 'kept picture' })
  expect(draft.parts).toEqual(kept.form)
})
