import { beforeEach, expect, test, vi } from 'vitest'
import { getLocalBackendUrl } from '@/commons/addresses/globalMethods'
import { configureHttp } from '@/commons/network/http'
import { useSite } from './useSite'

const sites: Record<string, Promise<{ address?: string }>> = {}

beforeEach(() => {
  localStorage.clear()
  window._isOpenChangeSite_ = true
  window._app_url_temp_root = ''
  configureHttp({
    intercept: async ({ url }) => ({
      status: 200,
      ok: true,
      body: await sites[url.split('=')[1]!],
    }),
  })
})

const site = () => localStorage.getItem('_app_url_temp_root')

test('a late answer for a part of the name leads nowhere', async () => {
  let answerLate = (_: { address: string }) => {}
  sites.one = new Promise((resolve) => (answerLate = resolve))
  sites.onetwo = Promise.resolve({ address: 'https://onetwo.example/app' })
  const { siteAddress, siteReady } = useSite()
  siteAddress('one')
  siteAddress('onetwo')
  await siteReady()
  answerLate({ address: 'https://one.example' })
  await vi.waitFor(() => expect(site()).toBe('https://onetwo.example'))
  await sites.one
  expect(site()).toBe('https://onetwo.example')
})

test('a name that stands in the field from the last sign-in has its own site too', async () => {
  // The last name typed, without a sign-in, was another one.
  localStorage.setItem('_app_url_temp_root', 'https://other.example')
  sites.mine = Promise.resolve({ address: 'https://mine.example' })
  await useSite(() => {}, 'mine').siteReady()
  expect(site()).toBe('https://mine.example')
})

test('after a company with a site, one without is served by the deployment itself', async () => {
  sites.branch = Promise.resolve({ address: 'https://branch.example' })
  sites.plain = Promise.resolve({})
  const switched = vi.fn<() => void>()
  const { siteAddress, siteReady } = useSite(switched)
  for (const name of ['branch', 'plain']) {
    siteAddress(name)
    await siteReady()
  }
  expect(getLocalBackendUrl()).toBe('https://learn.example.com')
  expect(switched).toHaveBeenCalledTimes(2)
})
