import { withoutToken } from '@/commons/addresses/addresses'
import { signedInMember } from '@/commons/session/signedInMember'
import { keep, kept } from '@/platform/storage'

/** Places that the phone keeps of each member: those of the last files. */
const MOST = 50
/** Of this run. Players tell their place four times a second, which is more than the phone has to keep. */
const newest = new Map<string, number>()
const isSame = (one = NaN, other = NaN) => Math.floor(one) === Math.floor(other)

/** The page or second at which the member has left a file: it goes on there when it is opened again. */
export function useFilePlace(url: string) {
  const member = signedInMember()?.id
  const key = `${member}_file_places`
  // The next session has another one, and none may be kept.
  const file = withoutToken(url)
  const places = () => new Map(kept<[string, number][]>(key))

  return {
    get location(): number {
      return newest.get(key + file) ?? places().get(file) ?? 0
    },
    leaveAt(place: number): void {
      const isKept = isSame(newest.get(key + file), place)
      newest.set(key + file, place)
      if (isKept || !member) return
      const others = [...places()].filter(([one]) => one !== file)
      keep(key, JSON.stringify([...others, [file, place]].slice(-MOST)))
    },
  }
}
