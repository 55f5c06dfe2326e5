import { shallowRef } from 'vue'
import { askPlugin } from '@/commons/plugin/askPlugin'
import { isCancelled } from '@/commons/plugin/isCancelled'
import { toastFailure } from '@/commons/screen/feedback'
import { choose, hasNativeCamera } from '@/components/pictures/capture'
import { texts } from '@/i18n'

/** A video that the back end has. */
export interface StoredVideo {
  videoId: string
  videoPath: string
  videoCoverPath: string
}

/** What was recorded last, until an editor takes it: a file that is still to be sent, or a stored video. */
export const recorded = shallowRef<File | StoredVideo>()

/** Some shells answer a record, others its JSON text; names differ between them. */
function readAnswer(answer: unknown): StoredVideo | undefined {
  const value: unknown = typeof answer === 'string' && answer ? JSON.parse(answer) : answer
  const [record] = [value].flat() as (Record<string, string> | undefined)[]
  const path = record?.videoPath ?? record?.path
  if (!record || !path) return undefined
  return {
    videoId: record.videoId ?? record.id ?? '',
    videoPath: path,
    videoCoverPath: record.videoCoverPath ?? record.picPath ?? '',
  }
}

/** The phone's own screen records and uploads; a browser only hands over the file. */
export function recordVideo(taken: () => void): void {
  const take = (video: File | StoredVideo | undefined) => {
    if (!video) return
    recorded.value = video
    taken()
  }
  if (hasNativeCamera()) {
    askPlugin('openShortVideo', [{ type: 'video' }])
      .then((answer) => take(readAnswer(answer)))
      .catch((failure: unknown) =>
        isCancelled(failure) ? undefined : toastFailure(failure, texts.askStrings.askUploadError),
      )
    return
  }
  choose('video', 'camera', false, ([file]) => take(file))
}
