import { signedInMember } from '@/commons/session/signedInMember'

/** Until the client is closed. The same phone may be another member's meanwhile. */
const places = new Map<string, number>()

/** The page or second at which the member has left a file: it goes on there when it is opened again. */
export function useFilePlace(url: string) {
  const key = `${signedInMember()?.id} ${url}`
  return {
    location: places.get(key) ?? 0,
    leaveAt: (place: number) => void places.set(key, place),
  }
}
