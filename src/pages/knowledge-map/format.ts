import { minuteTransformHour } from '@/commons/format/duration'
import { dateMinute, getDayName } from '@/commons/format/time'

/** The map speaks Chinese in every language. */
export const NOTHING = '暂无'

/** Hours and credits, without decimals that say nothing. */
export const filterNum = (amount?: number): string => String(Math.round((amount || 0) * 10) / 10)

export const learnedWhen = (time?: number | null): string =>
  time ? `${getDayName(time)}学过` : NOTHING

export const checkTime = (seconds?: number): string => minuteTransformHour(seconds ?? 0)

export const checkTime2 = (time?: number | null): string => dateMinute(time) || NOTHING

/** What is done of what was asked for. */
export const progressOf = ({
  finishNum,
  totalNum,
}: {
  finishNum?: number | null
  totalNum?: number | null
}): string => (totalNum ? `${finishNum ?? 0}/${totalNum}` : '未安排')
