/*
 * Joins the English texts of the profile's features into one object, typed after the Chinese one.
 */
import approval from '../approval/i18n/strings-en'
import ask from '../ask/i18n/strings-en'
import download from '../download/i18n/strings-en'
import info from '../info/i18n/strings-en'
import integralMall from '../integral-mall/i18n/strings-en'
import jobs from '../jobs/i18n/strings-en'
import lecturer from '../lecturer/i18n/strings-en'
import main from '../main/i18n/strings-en'
import match from '../match/i18n/strings-en'
import records from '../records/i18n/strings-en'
import setting from '../setting/i18n/strings-en'
import subordinate from '../subordinate/i18n/strings-en'
import tasks from '../tasks/i18n/strings-en'
import train from '../train/i18n/strings-en'
import vote from '../vote/i18n/strings-en'
import type zh from './strings-zh'

/**
 * The spread is shallow: if two features have the same key, the later one wins, and a nested group
 * is replaced whole. The Chinese strings merge such groups one by one.
 */
const en: typeof zh = {
  ...approval,
  ...ask,
  ...download,
  ...info,
  ...integralMall,
  ...jobs,
  ...lecturer,
  ...main,
  ...match,
  ...records,
  ...setting,
  ...subordinate,
  ...tasks,
  ...train,
  ...vote,
}

export default en
