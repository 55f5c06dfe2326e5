import { type Plugin, build } from 'vite'
import { test } from '@playwright/test'

/** Parts of the UI kit that no screen has yet, on screens that a link may open first. */
const NEW_PARTS = {
  'train/home/ClassMenu.vue': 'Steps',
  'activity/exam/basic/ExamFacts.vue': 'Collapse',
  'activity/gensee/GenseeScreen.vue': 'Progress',
}

const takeNewParts: Plugin = {
  name: 'take-new-parts',
  enforce: 'pre',
  transform(code, id) {
    const [, part] = Object.entries(NEW_PARTS).find(([screen]) => id.endsWith(screen)) ?? []
    if (!part) return undefined
    const use = `import { ${part} } from 'vant/es/${part.toLowerCase()}'\nconsole.log(${part})`
    return code.replace('<script setup lang="ts">', (start) => `${start}\n${use}`)
  },
}

test('a screen may take a part of the UI kit that is new to the client', async () => {
  await build({ logLevel: 'error', build: { write: false }, plugins: [takeNewParts] })
})
