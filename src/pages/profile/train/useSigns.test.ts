/*
 * Checks what `save` sends when the stored sign-in no longer matches the one the form was opened
 * with. Each case lays `theirs` over the opened sign-in as the back end's answer and `own` over
 * the form, then expects one merged request or none at all.
 */
import { createApp } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { beforeAll, expect, test, vi } from 'vitest'
import { setVm } from '@/commons/session/setVm'
import { loadTexts } from '@/i18n'
import type { ClassSignItem, SignFields } from '@/store/profile/trainTypes'
import { store } from '@/store/store'
import { useSigns } from './useSigns'

beforeAll(async () => {
  setVm({ $store: store, $router: createRouter({ history: createMemoryHistory(), routes: [] }) })
  await loadTexts()
})

const opened = { id: 1, name: '晚间研讨', place: '', startTime: 100, endTime: 200, status: 1 }

/**
 * `mount` runs `setup` synchronously, so `signs` is filled by the time it is returned.
 */
function open(): ReturnType<typeof useSigns> {
  let signs!: ReturnType<typeof useSigns>
  const setup = () => {
    signs = useSigns(2)
    return () => null
  }
  createApp({ setup }).mount(document.createElement('div'))
  return signs
}

// An undefined last column means that the change must be held back: a stored start of 190 doesn't
// fit a new end of 150.
test.each<[string, Partial<ClassSignItem>, Partial<SignFields>, Partial<SignFields> | undefined]>([
  ['place', { place: '二楼' }, { name: '研讨' }, { name: '研讨', place: '二楼' }],
  ['time', { startTime: 120 }, { place: '一楼' }, { place: '一楼', startTime: 120 }],
  ['same field', { name: '讨论' }, { name: '研讨' }, { name: '研讨' }],
  ['beginning, behind its new end', { startTime: 190 }, { endTime: 150 }, undefined],
])('of a sign-in another head teacher has changed the %s', async (_, theirs, own, wanted) => {
  const edited = vi.fn<(fields: unknown) => void>()
  const answers: Record<string, (fields: unknown) => unknown> = {
    // Without a period in the report, only the sign-in's own fields can be at fault.
    getProfileSignsReport: () => ({ id: 2, status: 1 }),
    getProfileSignList: () => [{ ...opened, ...theirs }],
    editProfileSign: edited,
  }
  const dispatch = async (action: string, fields: unknown) => answers[action]?.(fields)
  vi.spyOn(store, 'dispatch').mockImplementation(dispatch as never)
  const { save, list } = open()
  // The report is fetched before the rows, so once a row is there `save` can read it.
  await vi.waitFor(() => expect(list.items.value).toHaveLength(1))
  const { name, place, startTime, endTime } = opened
  const form = { name, place, startTime, endTime }
  expect(await save({ ...form, ...own }, opened)).toBe(Boolean(wanted))
  const sent = { ...form, ...wanted, classId: 2, id: 1 }
  expect(edited.mock.calls).toEqual(wanted ? [[sent]] : [])
})
