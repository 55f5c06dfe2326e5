import { computed } from 'vue'
import { memberKnown } from '@/commons/session/memberKnown'
import { signedInMember } from '@/commons/session/signedInMember'
import { type Id, sameId } from '@/store/records'

/** The state of those who are in a class; others have enrolled only, or were refused. */
export const PASSED = 2

/** Closed and revoked classes change no more. The status may come out of an address. */
export const isReadOnly = (status: unknown): boolean => [7, 8].includes(Number(status))

/**
 * The row that a screen was opened with. It outlives a reload, after which its reader may be known late, and also a
 * sign-out: whoever signs in next and goes back doesn't see it.
 */
export function useHandedOver<T>() {
  const { row, reader } = Object(window.history.state) as { row?: T; reader?: Id }
  const handedOver = computed(() => (sameId(reader, signedInMember()?.id) ? row : undefined))
  /** What stands in its place. */
  const status = computed(() => (signedInMember() ? 'notDatas' : 'loadingDetail'))
  return { handedOver, status }
}

export async function handOver(row: object) {
  await memberKnown()
  return { row: JSON.parse(JSON.stringify(row)) as never, reader: signedInMember()?.id }
}
