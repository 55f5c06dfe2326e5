import { codes } from '../codes'

/** By what competitions, their stages, entries and score sheets are told apart, and what is counted on. */
export const coded = codes(
  `browseTotal currentStatus fileType haveClick isFinish isLast isShowScore jurySys praiseTotal publishClient
  required requireAudience requireRegist result review reviewStatus scoreLimit status type uploadWorksLimit`,
)
