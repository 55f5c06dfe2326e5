/*
 * Draws the real dialog into the document and answers it by pressing buttons, found by their
 * labels. The dialog module keeps its queue, its element and its defaults for as long as it is
 * loaded, so the tests share them and each must leave them empty. Dialogs appear and fade some
 * time after the call, which is why the helpers poll instead of looking once.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { Dialog } from '.'

const panel = () => document.querySelector('.game-dialog')
/**
 * Needs a drawn dialog: it throws when no button has exactly this label, so await `shows` first.
 */
const press = (name: string) =>
  [...document.querySelectorAll<HTMLElement>('.game-dialog button')]
    .find((button) => button.textContent?.trim() === name)!
    .click()
const shows = (text: string) => vi.waitFor(() => expect(panel()?.textContent).toContain(text))
const isGone = () => vi.waitFor(() => expect(panel()).toBeNull())

// Waiting for the panel to go keeps a fading dialog from being taken for the next test's own.
afterEach(async () => {
  Dialog.close()
  Dialog.setDefaults({})
  await isGone()
})

test('asks with both buttons and answers by its promise', async () => {
  const yes = Dialog({ message: '确定放弃答题吗？' })
  await shows('小提示')
  press('确定')
  await expect(yes).resolves.toBe('confirm')

  const no = Dialog({ message: 'again' })
  await shows('again')
  press('取消')
  await expect(no).rejects.toBe('cancel')
})

test('options of one dialog leave nothing behind for the next', async () => {
  const tell = vi.fn()
  const first = Dialog({ title: 'A', cancel: false, showInput: true, inputValue: '7' }, tell)
  // It waits in the queue until the first is answered, so both sets of options exist at once.
  const second = Dialog({ message: 'B' })
  await shows('A')
  expect(panel()!.textContent).not.toContain('取消')
  expect(panel()!.textContent).not.toContain('B')
  press('确定')
  await expect(first).resolves.toEqual({ value: '7', action: 'confirm' })
  // With `showInput` the value comes before the action; without it the action is the only
  // argument.
  expect(tell).toHaveBeenCalledWith('7', 'confirm')

  await shows('B')
  // The title "A" and the missing cancel button belonged to the first dialog; this one starts from
  // the blank view again.
  expect(panel()!.textContent).toContain('小提示')
  press('确定')
  await expect(second).resolves.toBe('confirm')
})

test('defaults stand for options without a value', async () => {
  Dialog.setDefaults({ title: '闯关' })
  // The key is there but has no value. Spread as it is, it would overwrite the default title.
  void Dialog({ title: undefined, message: 'x' })
  await shows('闯关')
  expect(panel()!.textContent).not.toContain('小提示')
})

test('closing forgets all that wait, even before the first is drawn', async () => {
  const settled = vi.fn()
  for (const message of ['one', 'two']) Dialog({ message }).then(settled, settled)
  // This runs before the first dialog's wait for the next tick is over. Once that ends, the dialog
  // finds itself no longer current and never opens.
  Dialog.close()
  // That nothing appears can't be polled for, so the test gives a wrongly drawn panel time to show
  // up.
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(panel()).toBeNull()
  void Dialog({ message: 'three' })
  await shows('three')
  expect(settled).not.toHaveBeenCalled()
})

test('a dialog that comes while a closed one fades is answered', async () => {
  const first = Dialog({ message: 'one' })
  await shows('one')
  press('确定')
  await first
  // The answered dialog is hidden but still current until its fade ends. Closing frees the place
  // at once, so the second opens during the fade, and the end of that fade must not clear it.
  Dialog.close()
  const second = Dialog({ message: 'two' })
  await shows('two')
  press('确定')
  await expect(second).resolves.toBe('confirm')
})

test('a callback among the options takes the answer alone', async () => {
  const callback = vi.fn()
  const settled = vi.fn()
  Dialog({ message: 'x', callback }).then(settled, settled)
  await shows('x')
  press('取消')
  await isGone()
  expect(callback.mock.calls).toEqual([['cancel']])
  // The promise stays pending for good: it neither resolves nor rejects when a callback is given.
  expect(settled).not.toHaveBeenCalled()
})

test('scripts in a message never run', async () => {
  void Dialog({ message: '<img src=x onerror="window.hacked=1"><b>safe</b>' })
  await shows('safe')
  expect(panel()!.innerHTML).not.toContain('onerror')
})
