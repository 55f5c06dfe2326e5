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

/** What a screen shows after its object couldn't be loaded: one that is gone won't come by trying again. */
export function statusAfter(failure: unknown): LoadStatus {
  const { status } = (failure ?? {}) as { status?: number }
  if (GONE.includes(Number(status))) return 'gone'
  return navigator.onLine ? 'loadError' : 'notWifi'
}
