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

const GONE = [404, 410]
/**
 * Whoever is no expert, or no longer; posts, discussions and their reviews; goods that left the mall; classes
 * with their trainees, nominations and sign-ins; courses and documents; exams with their papers and attempts,
 * practice papers; games with their levels; draws that were called off; draws, games and competitions that
 * aren't for this member; lecturers; faces to sign in with.
 */
const GONE_CODES = [
  30135, 38002, 70304, 70307, 70111, 70206, 70503, 60104, 64104, 60121, 62101, 33013, 33023, 85003,
  85007, 86001, 86012, 86015, 86017, 80100, 20151, 90138, 30123, 30136, 30148, 39101, 39102, 39103,
  39104, 40205, 40206, 60201, 63101,
]

/** What a screen shows after its object couldn't be loaded: one that is gone won't come by trying again. */
export function statusAfter(failure: unknown): LoadStatus {
  const { status, body } = (failure ?? {}) as { status?: number; body?: { errorCode?: unknown } }
  if (GONE.includes(Number(status)) || GONE_CODES.includes(Number(body?.errorCode))) return 'gone'
  return navigator.onLine ? 'loadError' : 'notWifi'
}
