/*
 * Runs message boxes through the real dialog, from the question to the answer its asker gets. The
 * queue and the box in front are module state shared by the tests, so each test has to leave no
 * box behind. Where a cancel button is offered it is the first button, otherwise the confirm
 * button is.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { closeMessageBox, messageBox } from './feedback'
import { topLayer } from './layers'

const buttons = () => [...document.querySelectorAll<HTMLElement>('.van-dialog__footer button')]
/**
 * The dialog's code loads on demand, and its element can stay in the page hidden, so both text and
 * display count.
 */
const shown = async (message: string) => {
  await vi.waitFor(() => {
    const box = document.querySelector<HTMLElement>('.van-dialog')
    expect(box?.textContent).toContain(message)
    expect(box?.style.display).not.toBe('none')
  })
}

afterEach(closeMessageBox)

test('boxes wait for each other, and each asker gets its own answer', async () => {
  const first = messageBox({ message: '确认提交？', cancel: '取消' })
  const second = messageBox({ message: '推送消息' })
  await shown('确认提交？')
  buttons()[0]!.click()
  expect(await first).toBe('cancel')
  await shown('推送消息')
  expect(buttons()).toHaveLength(1)
  buttons()[0]!.click()
  expect(await second).toBe('confirm')
})

test('leaving the screen answers its questions, and keeps what concerns the member', async () => {
  const asked = messageBox({ message: '考试须知', confirm: false })
  const waiting = messageBox({ message: '重新考试？' })
  const push = messageBox({ message: '推送消息', lasts: true })
  await shown('考试须知')
  expect(buttons()).toHaveLength(0)
  closeMessageBox()
  // The second box was never shown: it is answered straight from the queue.
  expect(await Promise.all([asked, waiting])).toEqual(['closed', 'closed'])
  await shown('推送消息')
  closeMessageBox()
  buttons()[0]!.click()
  expect(await push).toBe('confirm')
})

test.each([
  ['更新说明', {}, 'closed'],
  ['发现新版本', { needsAnswer: true }, 'confirm'],
])('Back at the box "%s" with %o, then its button: %s', async (message, kind, answer) => {
  const asked = messageBox({ message, ...kind })
  await shown(message)
  // With `needsAnswer` this does nothing and the button still decides. Otherwise the promise has
  // settled as "closed", and the click can't change it.
  topLayer()!.close()
  buttons()[0]!.click()
  expect(await asked).toBe(answer)
  await vi.waitFor(() => expect(topLayer()).toBeUndefined())
})

test('a second tap asks nothing again, a later one does', async () => {
  const first = messageBox({ message: '确定交卷吗?', cancel: '取消' })
  // Same title and message while the first is unanswered: it resolves at once and never joins the
  // queue.
  expect(await messageBox({ message: '确定交卷吗?', cancel: '取消' })).toBe('closed')
  await shown('确定交卷吗?')
  buttons()[0]!.click()
  expect(await first).toBe('cancel')
  const later = messageBox({ message: '确定交卷吗?' })
  // The first box had two buttons, so a single one shows that the new box has come.
  await vi.waitFor(() => expect(buttons()).toHaveLength(1))
  buttons()[0]!.click()
  expect(await later).toBe('confirm')
})

test('a double tap asks a question without answering it', async () => {
  // An event's `timeStamp` can't be set through its constructor, so it is defined on the object.
  const tap = (target: Element, timeStamp: number) => {
    const click = new MouseEvent('click', { bubbles: true, detail: 1, clientX: 200, clientY: 400 })
    target.dispatchEvent(Object.defineProperty(click, 'timeStamp', { value: timeStamp }))
  }
  const heard = vi.fn()
  tap(document.body, 1000)
  void messageBox({ message: '消耗 5 积分？', cancel: '取消' }).then(heard)
  await shown('消耗 5 积分？')
  // 250 ms after the tap that asked, at the same point: the dialog refuses to close. The tap at
  // 2500 is late enough to count.
  tap(buttons()[1]!, 1250)
  await shown('消耗 5 积分？')
  expect(heard).not.toHaveBeenCalled()
  tap(buttons()[1]!, 2500)
  await vi.waitFor(() => expect(heard).toHaveBeenCalledWith('confirm'))
})
