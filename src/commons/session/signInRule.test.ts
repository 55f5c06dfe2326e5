import { beforeEach, expect, test, vi } from 'vitest'

const rule = vi.fn<() => Promise<unknown>>()

/** Each run of the client reads its storage anew. */
async function start() {
  vi.resetModules()
  const { setVm } = await import('./setVm')
  setVm({ $store: { dispatch: rule } as never, $router: {} as never })
  const { appConfig } = await import('./appConfig')
  const { readAppConfig } = await import('./signInRule')
  return { readAppConfig, offersFace: () => appConfig.value.info.isShowFaceBtn }
}

const withFace = { companyName: '青澜集团', value: '{"logo":"1","isShowFaceBtn":"1"}' }

beforeEach(() => {
  window.companyId = 'c1'
  rule.mockReset().mockRejectedValue(new Error('', { cause: 503 }))
})

test('the rule is asked for until it has come, and once in a run', async () => {
  const { readAppConfig, offersFace } = await start()
  await expect(readAppConfig()).rejects.toBe(503)
  rule.mockResolvedValue(withFace)
  await readAppConfig()
  await readAppConfig()
  expect(offersFace()).toBe(true)
  expect(rule).toHaveBeenCalledTimes(2)
})

test.each<[string, { companyName?: string; value?: string | null } | undefined, boolean]>([
  ['{}', {}, false],
  ['an empty value', { companyName: '青澜学院', value: '' }, false],
  ['no value', { companyName: '青澜学院', value: null }, false],
  ['a value that is cut off', { companyName: '青澜学院', value: '{"lo' }, true],
  ['a failure', undefined, true],
])('after %s the former ways stand: %s', async (_, reply, isKept) => {
  rule.mockResolvedValueOnce(withFace)
  await (await start()).readAppConfig()
  if (reply) rule.mockResolvedValueOnce(reply)
  document.title = ''
  const { readAppConfig, offersFace } = await start()
  await readAppConfig().catch(() => {})
  expect(offersFace()).toBe(isKept)
  expect(document.title).toBe((!isKept && reply?.companyName) || '')
})
