/*
 * Checks that the site kept in local storage belongs to the company name entered last, or to the
 * one handed in at the start. Requests are answered from `sites`, keyed by what follows the first
 * `=` in the URL, so a test decides when an answer arrives.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { configureHttp } from '@/commons/network/http'
import { useSite } from './useSite'

const sites: Record<string, Promise<{ address: string }>> = {}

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
  // Only the origin is kept: the path `/app` of the answer is dropped. The wait covers a write
  // that comes after `siteReady`.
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
