import { expect, test, vi } from 'vitest'
import { mirrorSoon } from './mirror'
import * as plugins from '../plugin/plugins'

test('writes share one copy, which comes at once when the client is left', () => {
  vi.useFakeTimers()
  vi.stubGlobal('NativeBridge', { ready: true })
  const started = vi.spyOn(plugins, 'startPlugin').mockReturnValue(undefined)
  for (const _letter of 'answer') mirrorSoon()
  expect(started).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1000)
  expect(started).toHaveBeenCalledTimes(1)

  mirrorSoon()
  document.dispatchEvent(new Event('pause'))
  vi.advanceTimersByTime(5000)
  expect(started).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})
