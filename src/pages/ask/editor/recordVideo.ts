import { shallowRef } from 'vue'
import { askPlugin } from '@/commons/plugin/askPlugin'
import { choose, hasNativeCamera, storedFiles } from '@/components/pictures/capture'
import type { StoredFile } from '@/store/sys/fileActions'

/** What the next editor takes over: a file that is still to be sent, or what the phone's own screen records and sends. */
export const recorded = shallowRef<File | Promise<StoredFile[]>>()

/** The video, and the picture that stands for it. */
async function takeNatively(): Promise<StoredFile[]> {
  const answer = await askPlugin('openShortVideo', [{ type: 'video' }])
  // Names differ between shells.
  return storedFiles(answer, (told) => {
    const path = told.videoPath ?? told.path
    const cover = { id: '', path: told.videoCoverPath ?? told.picPath ?? '' }
    return path ? [{ id: told.videoId ?? told.id ?? '', path }, cover] : []
  })
}

/** `taken`: there is something to write about. The phone's own screen lies over what opens then. */
export function recordVideo(taken: () => void): void {
  const take = (video: typeof recorded.value) => {
    recorded.value = video
    if (video) taken()
  }
  if (!hasNativeCamera()) return choose('video', ([file]) => take(file), { camera: 'environment' })
  const video = takeNatively()
  // It may fail before the editor is there to hear of it.
  video.catch(() => {})
  take(video)
}
