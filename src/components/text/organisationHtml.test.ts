/*
 * Checks what the filters behind the organisation's texts let through. Markup goes through
 * organisationHtml, sheetHtml or both. Except in the first test, the result is parsed into a
 * detached element and read there, so entities and broken quotes count as a parser takes them.
 */
import { expect, test } from 'vitest'
import { rootVm } from '@/commons/session/setVm'
import { getLocalBackendUrl } from '@/commons/addresses/globalMethods'
import { organisationHtml, sheetHtml } from './textHtml'

rootVm.global = {}

test('pictures get their whole address', () => {
  const html = '<p style="color: red"><img width="9999" src="/files/a.png"></p>'
  // A slash at the end would double the one that starts `/files`.
  const root = getLocalBackendUrl().replace(/\/$/, '')
  expect(organisationHtml(html)).toContain(`src="${root}/files/a.png"`)
})

// The minus in `top:-3.0pt` makes the figure `super`; the second case has its `vertical-align`
// already and must keep it.
test.each([
  ["10<span style='position:relative;top:-3.0pt;mso-text-raise:3.0pt'>3</span>", 'super'],
  ['H<span style="vertical-align: sub; font-size: 9px">2</span>O', 'sub'],
])('raised and lowered figures stay so: %s', (html, place) => {
  const page = document.createElement('div')
  page.innerHTML = organisationHtml(html)
  expect(page.querySelector('span')!.style.verticalAlign).toBe(place)
})

test('a sheet keeps everything in its place', () => {
  const html = `<p style="position: absolute; left: 9px"><img width="90" src="/files/a.png"></p>`
  const root = getLocalBackendUrl().replace(/\/$/, '')
  const page = document.createElement('div')
  page.innerHTML = sheetHtml(html)
  expect(page.querySelector('p')!.style).toMatchObject({ position: 'absolute', left: '9px' })
  expect(page.querySelector('img')!.width).toBe(90)
  expect(page.querySelector('img')!.src).toBe(`${root}/files/a.png`)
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
  const page = document.createElement('div')
  // Both filters get the same markup, and one walk over the joined result checks them together.
  page.innerHTML = organisationHtml(html) + sheetHtml(html)
  for (const element of page.querySelectorAll('*')) {
    for (const { name, value } of element.attributes) {
      expect(name).not.toMatch(/^on|srcdoc/)
      expect(value).not.toMatch(/^javascript:|url\(/i)
    }
  }
  expect(page.querySelector('script')).toBeNull()
})

// The parser turns `&colon;` into a colon and `&#116;` into `t`, so these cases name the page's
// own origin although their text differs from it.
test.each([
  ['/files/a.xml', false],
  [`${window.location.origin}/files/a.xml`, false],
  [`${window.location.origin.replace(':', '&colon;')}/files/a.xml`, false],
  [`${window.location.origin.replace('t', '&#116;')}/files/a.xml`, false],
  ['https://player.example/1?a=1&amp;b=2', true],
])('scripts of the framed page %s run: %s', (address, runs) => {
  const page = document.createElement('div')
  page.innerHTML = organisationHtml(`<iframe sandbox="allow-scripts" src="${address}"></iframe>`)
  const frame = page.querySelector('iframe')!
  // A frame left without an address runs nothing, whatever its sandbox says.
  const isBlank = !frame.getAttribute('src')
  expect(!isBlank && frame.getAttribute('sandbox')!.includes('allow-scripts')).toBe(runs)
})
