import { keep } from '@/platform/storage'
import { mirrorSoon } from '../storage/mirror'
import { getDownloadPath, hasFiles, nativePath, removeAt } from './files'
import { inTurns } from './inTurns'
import { simpleDownload } from './simpleDownload'
import { convertFileURL } from '../addresses/globalMethods'
import { memberKnown } from '../session/memberKnown'
import { rootVm } from '../session/setVm'

/** Names the picture that is under way: an app that ends meanwhile leaves a part of it, which looks whole. */
const COMING = 'start_img_coming'
/** The start asks for it, and so does a sign-in. */
const inTurn = inTurns(1)

/**
 * Saves the organisation's start picture and answers where the next start finds it. There is none for browsers:
 * each link that a messenger opens is a start, and would wait behind it.
 */
export async function saveStartImage(path: string): Promise<string> {
  if (!hasFiles()) return ''
  const url = convertFileURL(path)
  await memberKnown()
  const userId = rootVm.global.currentUser?.id
  if (!userId) throw new Error('the member is not known yet')
  const picture = { url, userId, flag: 'img' } as const
  const file = getDownloadPath(picture)
  await inTurn(async () => {
    if (localStorage.getItem(COMING) === file) await removeAt(file)
    keep(COMING, file)
    mirrorSoon()
    await simpleDownload(picture)
    localStorage.removeItem(COMING)
  })
  return nativePath(file)
}
