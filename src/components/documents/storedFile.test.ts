/*
 * Checks by the browser's vendor in which window a file of another site opens.
 */
import { expect, test, vi } from 'vitest'
import { saveInBrowser } from './storedFile'

test.each([
  ['stands beside the client', 'Google Inc.', '_blank'],
  ['takes its place where nothing would open beside it', 'Apple Computer, Inc.', ''],
])('a file of another site that a browser shows %s', (_, vendor, expected) => {
  vi.spyOn(navigator, 'vendor', 'get').mockReturnValue(vendor)
  const targets: string[] = []
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (
    this: HTMLAnchorElement,
  ) {
    // The link never enters the document, so its target is read from the clicked element itself.
    targets.push(this.target)
  })
  saveInBrowser('https://files.example/guide.pdf')
  expect(targets).toEqual([expected])
})
