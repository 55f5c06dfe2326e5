/*
 * Gathers the Chinese texts of the features into one record, keyed by namespace, which is loaded
 * on demand as the `rest` part. Its type goes into `Catalogue`, so a namespace added here can be
 * read through `texts` and needs its counterpart in `rest-en`.
 */
import errorCodeStrings from '../commons/errorCode/errorCode-zh'
import programmeStrings from '../pages/activity/i18n/programme-zh'
import activityStrings from '../pages/activity/i18n/strings-zh'
import liveStrings from '../pages/activity/i18n/live-zh'
import askStrings from '../pages/ask/i18n/strings-zh'
import dashboardStrings from '../pages/dashboard/i18n/strings-zh'
import gameStrings from '../pages/game/i18n/strings-zh'
import searchStrings from '../pages/home/i18n/search-zh'
import homeStrings from '../pages/home/i18n/strings-zh'
import integralMallStrings from '../pages/integral-mall/i18n/strings-zh'
import knowledgeMapStrings from '../pages/knowledge-map/i18n/strings-zh'
import knowledgeStrings from '../pages/knowledge/i18n/strings-zh'
import lotteryStrings from '../pages/lottery/i18n/strings-zh'
import matchStrings from '../pages/match/i18n/strings-zh'
import messageStrings from '../pages/message/i18n/strings-zh'
import newsStrings from '../pages/news/i18n/strings-zh'
import profileStrings from '../pages/profile/i18n/strings-zh'
import rankStrings from '../pages/rank/i18n/strings-zh'
import recognitionString from '../pages/recognition/i18n/strings-zh'
import trainStrings from '../pages/train/i18n/strings-zh'

/**
 * Entries replace those of the same name in the table and aren't merged with them, so a namespace
 * that the start holds in part must be complete here. Screens look texts up by these exact keys:
 * `recognitionString` goes without the final s of the others.
 */
export default {
  errorCodeStrings,
  activityStrings,
  liveStrings,
  programmeStrings,
  askStrings,
  dashboardStrings,
  gameStrings,
  homeStrings,
  searchStrings,
  integralMallStrings,
  knowledgeMapStrings,
  knowledgeStrings,
  lotteryStrings,
  matchStrings,
  messageStrings,
  newsStrings,
  profileStrings,
  rankStrings,
  recognitionString,
  trainStrings,
}
