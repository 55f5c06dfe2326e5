/*
 * Plays the phone's part for the device listeners: fake plugins are hung on the window, events are
 * dispatched by hand, and the callback handed to the native bridge is called directly. The
 * recording flag, the listener pair and the motion handler live at module level, so they last from
 * one test to the next, while the platform and the page are set anew before each.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  addAccLitener,
  checkConnectNetwork,
  coverRecorded,
  listenAppStateToggle,
  listenCaptureHandle,
  removeAccLitener,
  removeListenAppStateToggle,
} from './instanceManager'
import { rootVm } from '../session/setVm'

/**
 * Hoisted because the mock factory runs before ordinary declarations; its getter reads this object
 * each time, so a test can change platform midway.
 */
const device = vi.hoisted(() => ({ isIOS: true }))
vi.mock('@/platform/env', async (load) => ({
  ...(await load<object>()),
  isAndroid: false,
  isBrowser: false,
  get isIOS() {
    return device.isIOS
  },
}))

const page = window as unknown as Record<string, unknown>

beforeEach(() => {
  device.isIOS = true
  document.body.innerHTML = '<div id="app"><main></main></div>'
})

const shown = () => document.querySelector<HTMLElement>('#app > #shieldPage')?.style.display

test('the shield follows the recording and the rule of that moment', () => {
  const execNative = vi.fn()
  Object.assign(page, { NativeBridge: { ready: true }, Utils: { execNative } })
  listenCaptureHandle()
  const recording = execNative.mock.calls[0]![2] as (isRecorded: boolean) => void

  recording(true)
  expect(shown()).toBe('none')
  localStorage.setItem('enablePrevent', 'true')
  coverRecorded()
  expect(shown()).toBe('block')
  recording(false)
  expect(shown()).toBe('none')
  expect(document.querySelectorAll('#shieldPage')).toHaveLength(1)
})

test('only the pair that was added last can be removed', () => {
  const first = vi.fn()
  const second = vi.fn()
  listenAppStateToggle(first, first)
  listenAppStateToggle(second)
  removeListenAppStateToggle()
  document.dispatchEvent(new Event('pause'))
  document.dispatchEvent(new Event('resume'))
  expect(first).toHaveBeenCalledTimes(2)
  expect(second).not.toHaveBeenCalled()
})

const turn = (x: number | null, z: number) =>
  window.dispatchEvent(
    Object.assign(new Event('devicemotion'), { accelerationIncludingGravity: { x, z } }),
  )

test('the angle has one listener, and none while the phone lies flat', () => {
  page.DeviceMotionEvent = () => {}
  const replaced = vi.fn()
  const angle = vi.fn()
  addAccLitener(replaced)
  addAccLitener(angle)
  turn(9.81, 0)
  // -4.905 / 9.81 * -90 gives 45, and z = -4 still passes the iOS condition z > -5; the next
  // turn's -6 doesn't.
  turn(-4.905, -4)
  turn(9.81, -6)
  turn(null, 0)
  device.isIOS = false
  // Off iOS the condition is z < 2: 3 is dropped, while -6, refused before, now reports -90.
  turn(9.81, 3)
  turn(9.81, -6)
  removeAccLitener()
  turn(9.81, 0)
  expect(angle.mock.calls).toEqual([[-90], [45], [-90]])
  expect(replaced).not.toHaveBeenCalled()
})

test('the network is what the phone says, and stays as it was without a word from it', () => {
  page.NetworkPlugin = { type: 'cellular' }
  checkConnectNetwork()
  expect([rootVm.isConnectNetwork, rootVm.isWifiNetwork]).toEqual([true, false])
  page.NetworkPlugin = { type: 'none' }
  checkConnectNetwork()
  // Without the plugin the check returns before it touches rootVm, so both values from "none"
  // remain.
  delete page.NetworkPlugin
  checkConnectNetwork()
  expect([rootVm.isConnectNetwork, rootVm.isWifiNetwork]).toEqual([false, false])
})
