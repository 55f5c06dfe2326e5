/*
 * Types company names into the form's site lookup and checks where requests go afterwards. The
 * faked network answers each name with its promise from a shared table, so a test decides when an
 * answer comes. The chosen site is global state and has to be reset before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { formSite } from '@/commons/addresses/formSite'
import { configureHttp } from '@/commons/network/http'
import { useSite } from './useSite'

const sites: Record<string, Promise<{ address?: string }>> = {}

beforeEach(() => {
  localStorage.clear()
  window._isOpenChangeSite_ = true
  window._app_url_temp_root = ''
  // No scope is active when these tests call useSite, so its own clean-up never runs.
  formSite.value = undefined
  configureHttp({
    intercept: async ({ url }) => ({
      status: 200,
      ok: true,
      body: await sites[url.split('=')[1]!],
    }),
  })
})

test('a late answer for a part of the name leads nowhere', async () => {
  let answerLate = (_: { address: string }) => {}
  sites.one = new Promise((resolve) => (answerLate = resolve))
  sites.onetwo = Promise.resolve({ address: 'https://onetwo.example/app' })
  const { siteAddress, siteReady } = useSite()
  siteAddress('one')
  siteAddress('onetwo')
  // Waits for the lookup of 'onetwo' alone, as the second call replaced the first one's promise.
  // Only the origin of the address is taken, without '/app'.
  await siteReady()
  answerLate({ address: 'https://one.example' })
  await vi.waitFor(() => expect(formSite.value).toBe('https://onetwo.example'))
  await sites.one
  expect(formSite.value).toBe('https://onetwo.example')
})

test('a name that stands in the field from the last sign-in has its own site too', async () => {
  // The last sign-in was at another one.
  window._app_url_temp_root = 'https://other.example'
  sites.mine = Promise.resolve({ address: 'https://mine.example' })
  // Nothing was typed, so siteReady itself has to start the lookup.
  await useSite(() => {}, 'mine').siteReady()
  expect(formSite.value).toBe('https://mine.example')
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
  expect(formSite.value).toBe('https://learn.example.com')
  // Once on the way to the branch, and once more back to the deployment's own host.
  expect(switched).toHaveBeenCalledTimes(2)
})
