import type { LevelRule } from '@/store/game/types'
import { listOf } from '@/store/records'

export interface Standing {
  rules: LevelRule[]
  getLevel: LevelRule | undefined
  nextLevel: LevelRule | undefined
  /** Place of the level among the rules. */
  curLevel: number
}

/** The level of experience that a member has reached, and the one above it. */
export function levelOf(
  ruleList: readonly LevelRule[] | null | undefined,
  experience: number,
): Standing {
  const rules = listOf(ruleList).toSorted((one, other) => Number(one.exp) - Number(other.exp))
  const curLevel = rules.findLastIndex(({ exp }) => Number(exp) <= experience)
  return {
    rules,
    getLevel: rules[curLevel],
    nextLevel: rules.find(({ exp }) => Number(exp) > experience),
    curLevel,
  }
}

/** Whether the last `gain` led into the present level. Nobody rises into the first one. */
export const hasRisen = ({ getLevel, curLevel }: Standing, experience: number, gain: number) =>
  getLevel !== undefined && curLevel > 0 && experience - Number(getLevel.exp) < gain
