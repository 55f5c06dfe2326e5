import { texts } from '@/i18n'
import { type HttpFailure, isFinal, isOthersWord } from '../network/http'

/** What a list or a detail screen shows while it has nothing else to show. */
export type LoadStatus =
  | 'loadError'
  | 'loadingOld'
  | 'loading'
  | 'loadingDetail'
  | 'loadingGif'
  | 'notLoad'
  | 'notDatas'
  | 'notDatas-notText'
  | 'notDatas-ask'
  | 'notSelectTips'
  | 'notSearchDatas'
  | 'noPower'
  | 'noResources'
  | 'notWifi'
  | 'gone'
  | 'taskNull'
  | Refused

/** The code of a refusal, which says why. */
type Refused = `refused ${string}`

const GONE = [404, 410]
/** By what is gone, was withdrawn, or isn't for this member. */
const GONE_CODES = [
  [40205, 40206], // courses, documents
  [30123, 30135, 30136, 30148, 38002], // exams with their papers and attempts, practice papers
  [39101, 39102, 39103, 39104], // games with their levels
  [60104, 60121, 60201, 62101, 63101, 64104], // classes: nominations, lecturers, sign-ins, trainees
  [70111, 70206, 70304, 70307, 70503], // posts, discussions, experts, reviews
  [33013, 33023], // goods
  [85003, 85007, 86001, 86012, 86015, 86017], // draws
  [80100], // competitions
  [20151, 90138], // faces to sign in with
].flat()

/**
 * What a screen shows after its object couldn't be loaded: one that is gone, or that is refused for a reason, won't
 * come by trying again.
 */
export function statusAfter(failure: unknown): LoadStatus {
  const { status, body } = (failure ?? {}) as Partial<HttpFailure>
  const code = body?.errorCode
  const isGone = GONE.includes(Number(status)) && !isOthersWord(failure)
  if (isGone || GONE_CODES.includes(Number(code))) return 'gone'
  if (code !== undefined && isFinal(failure)) return `refused ${code}`
  return navigator.onLine ? 'loadError' : 'notWifi'
}

/** Why it was refused, in the member's language; nothing for any other status, or a code without a text. */
export const refusalText = (status = ''): string | undefined =>
  status.startsWith('refused ') ? texts.errorCodeStrings[status.slice(8)] : undefined
