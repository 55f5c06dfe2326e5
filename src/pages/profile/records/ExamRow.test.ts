/*
 * Mounts an exam row for two credits and reads its footer: 150 shows as 1.5, so credits count in
 * hundredths, and a word in place of a number shows as a dash.
 */
import { createApp } from 'vue'
import { expect, test } from 'vitest'
import { loadTexts, texts } from '@/i18n'
import type { OwnExam } from '@/store/profile/recordTypes'
import ExamRow from './ExamRow.vue'

test.each([
  [150, '1.5'],
  ['待定', '-'],
])('a credit of %s shows as %s', async (credit, shown) => {
  await loadTexts()
  const host = document.createElement('div')
  const app = createApp(ExamRow, { exam: { id: 1, name: '', type: 1, credit } as OwnExam })
  app.mount(host)
  expect(host.querySelector('footer span')?.textContent).toBe(
    texts.profileStrings.myExam.credit + shown,
  )
  app.unmount()
})
