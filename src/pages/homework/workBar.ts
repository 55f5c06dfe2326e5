import type { StudyTaskProgress } from '@/store/home/messageTypes'

export interface Look {
  /** Opened to be reviewed, rather than by the member whose work it is. */
  isReview: boolean
  /** Opened from a course or a subject. */
  isFromStudy: boolean
  isPreview: boolean
  /** The work, and the files with it, have arrived. */
  isLoaded: boolean
}

/** What the bar below a homework offers or says. A number is the score. */
export type Bar = 'review' | 'unscored' | 'pending' | 'submit' | 'empty' | number

export function barOf(progress: StudyTaskProgress, look: Look): Bar {
  const { isReview, isFromStudy, isPreview, isLoaded } = look
  const { finishStatus, commitMemberName } = progress
  const score = Number(progress.score ?? 0)
  if (isReview) return isFromStudy ? 'empty' : 'review'
  if (!score && (finishStatus === 1 || finishStatus === 2)) return 'unscored'
  if (finishStatus === 3) return 'pending'
  if (score && finishStatus !== 4) return score / 10
  const isOpen = !commitMemberName || finishStatus === 4
  return isOpen && isLoaded && !isPreview ? 'submit' : 'empty'
}
