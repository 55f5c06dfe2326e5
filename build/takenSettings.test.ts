/*
 * Runs `withSettings` on the project's own `index.html`, so a change of its settings block is
 * tested along.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { withSettings } from './takenSettings'

const page = readFileSync('index.html', 'utf8')

test("a new version has the former one's settings, and its own new ones", () => {
  // The key is put in by a function, since `$&` in a replacement string would insert the matched
  // text; the result must keep it as well.
  const former = page
    .replace(/.*(_isOpenProxy|socketScheme).*\n/g, '')
    .replace("_version_ = '1.0.0'", "_version_ = '0.9.0'")
    .replace("companyName = ''", "companyName = '青澜'")
    .replace("fieldKey: ''", () => "fieldKey: 'Key$&2026'")
    .replace('scripts: []', "scripts: [\n          'https://a.example/x.js',\n        ]")
  const [, script] = /<script>([\s\S]*?)<\/script>/.exec(withSettings(page, former))!
  const names = '{ _version_, _isOpenProxy, companyName, deployment }'
  // The merged script runs as a function body, which also proves that it still parses, and returns
  // its variables by name.
  const read = new Function('window', `${script}; return ${names}`)
  expect(read({ location: {} })).toMatchObject({
    _version_: '1.0.0',
    _isOpenProxy: false,
    companyName: '青澜',
    deployment: { fieldKey: 'Key$&2026', socketScheme: 'wss', scripts: ['https://a.example/x.js'] },
  })
})

test('a page without settings brings none', () => {
  expect(() => withSettings(page, '<title>Wi-Fi</title>')).toThrow('no settings')
})
