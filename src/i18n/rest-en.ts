/*
 * Gathers the English texts of the features into one record, keyed by namespace. It is loaded on
 * demand as the `rest` part, and `Object.assign` copies its entries into the English table. A
 * namespace that the start brought in part, such as `homeStrings`, is thereby replaced whole.
 */
import errorCodeStrings from '../commons/errorCode/errorCode-en'
import programmeStrings from '../pages/activity/i18n/programme-en'
import activityStrings from '../pages/activity/i18n/strings-en'
import liveStrings from '../pages/activity/i18n/live-en'
import askStrings from '../pages/ask/i18n/strings-en'
import dashboardStrings from '../pages/dashboard/i18n/strings-en'
import gameStrings from '../pages/game/i18n/strings-en'
import searchStrings from '../pages/home/i18n/search-en'
import homeStrings from '../pages/home/i18n/strings-en'
import integralMallStrings from '../pages/integral-mall/i18n/strings-en'
import knowledgeMapStrings from '../pages/knowledge-map/i18n/strings-en'
import knowledgeStrings from '../pages/knowledge/i18n/strings-en'
import lotteryStrings from '../pages/lottery/i18n/strings-en'
import matchStrings from '../pages/match/i18n/strings-en'
import messageStrings from '../pages/message/i18n/strings-en'
import newsStrings from '../pages/news/i18n/strings-en'
import profileStrings from '../pages/profile/i18n/strings-en'
import rankStrings from '../pages/rank/i18n/strings-en'
import recognitionString from '../pages/recognition/i18n/strings-en'
import trainStrings from '../pages/train/i18n/strings-en'

/**
 * The keys have to match those of `rest-zh`, from which `Catalogue` takes its type. The loaders
 * accept a partial table, so a key forgotten here passes the type check and reads as empty in
 * English.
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
