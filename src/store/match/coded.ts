import { codes } from '../codes'

/** By what competitions, their stages, entries and score sheets are told apart. */
export const coded = codes(
  `currentStatus fileType haveClick isFinish isLast isShowScore jurySys publishClient required requireAudience
  requireRegist result review reviewStatus scoreLimit status type uploadWorksLimit`,
)
