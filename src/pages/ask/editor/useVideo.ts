import { watch } from 'vue'
import { useUploads } from '@/components/pictures/useUploads'
import type { StoredFile } from '@/store/sys/fileActions'
import { asJpeg } from '@/store/sys/smallerPicture'
import { store } from '@/store/store'
import { recorded } from './recordVideo'
import type { Written } from './usePostForm'

type PostVideo = Pick<Written, 'videoId' | 'videoPath' | 'videoCoverPath'>

/** One picture of a video stands for it. A browser that can't show the video gives none. */
async function coverOf(file: File): Promise<File | undefined> {
  const video = Object.assign(document.createElement('video'), {
    src: URL.createObjectURL(file),
    muted: true,
    playsInline: true,
    preload: 'auto',
  })
  try {
    await new Promise((resolve, reject) => {
      video.addEventListener('seeked', resolve, { once: true })
      video.addEventListener('error', reject, { once: true })
      video.addEventListener('loadeddata', () => (video.currentTime = 0.1), { once: true })
      setTimeout(reject, 8000)
    })
    const { videoWidth: width, videoHeight: height } = video
    const scale = Math.min(1, 960 / width)
    const picture = await asJpeg(video, [width * scale, height * scale], 0.8)
    return picture ? new File([picture], 'cover.jpg', { type: 'image/jpeg' }) : undefined
  } catch {
    return undefined
  } finally {
    URL.revokeObjectURL(video.src)
  }
}

/** Takes over what was just recorded, and sends it. `none`: the phone's own screen was left without a video. */
export function useVideo(taken: (video: PostVideo) => void, none: () => void, draft: string) {
  const { uploads, add, capture, retry, remove } = useUploads(([video, cover]: StoredFile[]) => {
    if (!video) return
    taken({ videoId: video.id, videoPath: video.path, videoCoverPath: cover?.path ?? '' })
  }, `video/${draft}`)

  watch(
    recorded,
    (video) => {
      // On a slow line the member may have opened an older post meanwhile.
      if (!video || !draft.startsWith('add/')) return
      recorded.value = undefined
      if (!(video instanceof File)) return void capture(() => video, { none })
      add(video.name, '', async (progressed, signal) => {
        const cover = await coverOf(video)
        const stored = await store.dispatch('uploadFile', {
          file: video,
          progressed,
          signal,
          isVideo: true,
        })
        // The video can do without it.
        const picture = cover && store.dispatch('uploadFile', { file: cover, signal })
        const shown = await picture?.catch(() => undefined)
        return shown ? [stored, shown] : [stored]
      })
    },
    { immediate: true },
  )
  return { uploads, retry, remove }
}
