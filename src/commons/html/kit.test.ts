/*
 * Checks how the kit adds scripts, completes the sources of images and names the browser, in a
 * simulated page that loads no real file.
 */
import { expect, test, vi } from 'vitest'
import kit from './kit'

test('a script with an id is added once', async () => {
  // With the loading of files turned off, this makes happy-dom report a load instead of an error.
  Reflect.get(window, 'happyDOM').settings.handleDisabledFileLoadingAsSuccess = true
  const loaded: string[] = []
  for (const name of ['first', 'second']) {
    const onload = (event: Event | false) => loaded.push(`${name} ${event && event.type}`)
    // The dot in the id would begin a class in a selector if it were not escaped.
    kit.loadScript({ src: '/sdk.js', id: 'sdk.1', onload })
  }
  expect(document.querySelectorAll('script')).toHaveLength(1)
  // The second answer comes at once and the first only after the load event, so sorting takes the
  // order out of the comparison.
  await vi.waitFor(() => expect(loaded.toSorted()).toEqual(['first load', 'second false']))
})

test.each([
  [
    `<p><img width=5 src='a b" onerror="x()'></p>`,
    '<p><img src="https://learn.example.com/a b&quot; onerror=&quot;x()" alt=""></p>',
  ],
  [
    '<img alt="a>b" src="http://x.cn/a.png?a=1&amp;b=2"/>',
    '<img src="http://x.cn/a.png?a=1&amp;b=2" alt="">',
  ],
  ['<img src="data:image/png;base64,AA==">', '<img src="data:image/png;base64,AA==" alt="">'],
  ['<img src=a.png>', '<img src=a.png>'],
  ['', ''],
])('image sources: %s', (html, whole) => expect(kit.setFullImgUrl(html)).toBe(whole))

test.each([
  ['Mozilla/5.0 Chrome/86.0.4 MicroMessenger/8.0.2 Safari/537', 'Wechat', '8.0.2'],
  ['Mozilla/5.0 Version/16.1 Safari/605', 'Safari', '16.1'],
  ['something else', '', ''],
])('browser %s', (userAgent, type, version) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent)
  expect(kit.getExplorerInfo()).toEqual({ type, version })
})
