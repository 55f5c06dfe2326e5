/*
 * Checks how addresses from outside are read: which screen a shared link opens, what a frame may
 * show, and which links lead to a file. The real router is used, so the cases for links and frames
 * depend on the client's own routes.
 */
import { expect, test } from 'vitest'
import router from '@/start/routes'
import { allScreens } from '@/commons/links/allScreens'
import { frameAddress } from '@/components/frame/frameAddress'
import { linkTarget } from './linkTarget'
import { linkedFile } from './linkedFile'

await allScreens()

// In the second row the "&" after the 7 becomes "?", since no query has begun. In the fifth path2
// is tried first, but "1" has no leading slash, so path1 is taken without its "routerPath=". The
// qrScan route exists, yet leads home by its name.
test.each([
  ['autoPath=%2Fstudy%2Fcourse%2Fdetail%2F7', '/study/course/detail/7'],
  ['autoPath=%2Fstudy%2Fcourse%2Fdetail%2F7%26from%3Ddd', '/study/course/detail/7?from=dd'],
  ['path1=%2FtopicDetails%2F3%3Fa%3D1%26b%3D2', '/topicDetails/3?a=1&b=2'],
  ['path1=company_id%3D7&path2=%2FtopicDetails%2F3', '/topicDetails/3'],
  ['path1=routerPath%3D%2FtopicDetails%2F3&path2=1', '/topicDetails/3'],
  ['autoPath=https%3A%2F%2Fevil.example%2Fhome', '/home'],
  ['autoPath=%2F%2Fevil.example%2Fhome', '/home'],
  ['autoPath=javascript%3Aalert(1)', '/home'],
  ['autoPath=%2Fno%2Fsuch%2Fscreen', '/home'],
  ['autoPath=%2FqrScan%3FautoPath%3D%252FqrScan', '/home'],
  ['', '/home'],
])('a link with "%s" opens %s', (query, path) => {
  expect(linkTarget(router.resolve(`/qrScan?${query}`).query, router)).toBe(path)
})

test.each([
  ['https://a.example/x?next=%2Fb%3Fc&d=%20%25', 'https://a.example/x?next=%2Fb%3Fc&d=%20%25'],
  ['http://a.example/课程', 'http://a.example/%E8%AF%BE%E7%A8%8B'],
  ['javascript:alert(1)', ''],
  ['data:text/html,<script>1</script>', ''],
  ['/home', ''],
])('a frame shows %s as "%s"', (address, shown) => {
  const to = { name: 'jumpOut-address', params: { address: encodeURI(address) } }
  // Resolving the full path once more reads the parameter back from a written address, as on a
  // real visit.
  const { params } = router.resolve(router.resolve(to).fullPath)
  expect(frameAddress(params.address)).toBe(shown)
})

test('an address that is cut in a sign stays blank', () => {
  // The last escape has only one digit, so the address can't be decoded.
  expect(frameAddress('https://a.example/%E8%A')).toBe('')
})

// A name without an ending gets that of the address. In the third row "bcdefgh" has 7 letters,
// more than the 5 allowed, so the words give "xlsx". A page's ending anywhere rules the file out,
// even beside "docx".
test.each([
  ['/files/2026/form.docx', '报名表', '报名表.docx'],
  ['/files/%E6%89%8B%E5%86%8C.PDF', '', '手册.PDF'],
  ['/file/download?id=7&access_token=a.bcdefgh', '附件：报名表.xlsx', '附件：报名表.xlsx'],
  ['/file/download?id=7', '点击下载', undefined],
  ['/files/form.html', '报名表.docx', undefined],
  ['/file/download?id=form.svg', '报名表.docx', undefined],
])('the store\'s %s, linked as "%s", is the file %s', (path, words, name) => {
  expect(linkedFile(`https://learn.example.com${path}`, words)?.name).toBe(name)
})
