/*
 * Runs articleHtml on small articles and checks that pictures get a whole address and that nothing
 * which runs script is left.
 */
import { expect, test } from 'vitest'
import { rootVm } from '@/commons/session/setVm'
import { getLocalBackendUrl } from '@/commons/addresses/globalMethods'
import { articleHtml } from './articleHtml'

rootVm.global = {}

test('pictures get their whole address', () => {
  const html = '<p style="color: red"><img width="9999" src="/files/a.png"></p>'
  // Without its last slash, as the path of the picture brings one.
  const root = getLocalBackendUrl().replace(/\/$/, '')
  expect(articleHtml(html)).toContain(`src="${root}/files/a.png"`)
})

test.each([
  '<a href="javascript:run()">x</a>',
  '<iframe src="JaVaScRiPt:run()"></iframe>',
  '<iframe srcdoc="run()"></iframe>',
  '<img src="x" onerror="run()">',
  `<img src='x" onerror="run()'>`,
  '<script>run()</script>',
  '<p style="background: url(javascript:run())">x</p>',
])('no script gets into the page by %s', (html) => {
  // The result is parsed before it is looked at: whether `x" onerror="run()` has broken out of its
  // quotes shows only in the attributes of real elements.
  const page = document.createElement('div')
  page.innerHTML = articleHtml(html)
  for (const element of page.querySelectorAll('*')) {
    for (const { name, value } of element.attributes) {
      expect(name).not.toMatch(/^on|srcdoc/)
      expect(value).not.toMatch(/^javascript:|url\(/i)
    }
  }
  expect(page.querySelector('script')).toBeNull()
})
