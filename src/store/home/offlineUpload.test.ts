/*
 * Tests how study kept on the device is uploaded: that it is sent once, that a refused record
 * doesn't stop the others, and that a change of member stops it. The DAO and `http.post` are
 * replaced, so the tests judge by what was posted and which rows were settled.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { HttpFailure, http } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import type { Context } from '../types'
import { uploadOfflineInfo } from './offlineUpload'

/**
 * `vi.mock` is moved above the imports, so the object its factory uses has to be hoisted as well.
 */
const dao = vi.hoisted(() => ({ selectAllOffcsInfo: vi.fn(), settleOffcsInfo: vi.fn() }))
vi.mock('@/dao/study/course/OffCSDao', () => ({ OffCSDao: dao }))

const context = (isLogin: boolean) => ({ rootState: { login: { isLogin } } }) as Context

beforeEach(() => {
  // This also drops the answers set by the test before, so it must come ahead of the defaults
  // below.
  vi.resetAllMocks()
  dao.selectAllOffcsInfo.mockResolvedValue({ rows: [{ id: 's1', studyTime: 30 }] })
  vi.spyOn(http, 'post').mockResolvedValue({})
  rootVm.global = { currentUser: { id: 'ada' } }
})

test('two reconnections at once send the study once', async () => {
  await Promise.all([uploadOfflineInfo(context(true)), uploadOfflineInfo(context(true))])
  expect(http.post).toHaveBeenCalledTimes(1)
  expect(dao.settleOffcsInfo.mock.calls).toEqual([[{ id: 's1', studyTime: 30 }]])
})

test('a record that the back end refuses holds up no other', async () => {
  const rows = [
    { id: 'gone', studyTime: 5 },
    { id: 's1', studyTime: 30 },
  ]
  dao.selectAllOffcsInfo.mockResolvedValue({ rows })
  vi.mocked(http.post).mockImplementation(async (_, form) => {
    if (JSON.stringify(form).includes('gone')) throw new HttpFailure(400)
  })
  await uploadOfflineInfo(context(true))
  expect(dao.settleOffcsInfo.mock.calls).toEqual([[rows[1]]])
})

test('nobody gets credit for the study of another member', async () => {
  await uploadOfflineInfo(context(false))
  const upload = uploadOfflineInfo(context(true))
  // The upload has begun but isn't awaited yet, so the member changes while it is under way.
  rootVm.global = { currentUser: { id: 'ben' } }
  await upload
  expect(http.post).not.toHaveBeenCalled()
  expect(dao.settleOffcsInfo).not.toHaveBeenCalled()
})
