/*
 * Holds the English start texts under the keys of the Chinese ones. Only the type is imported, so
 * the Chinese texts aren't loaded with it.
 */
import type zh from './start-zh'

/**
 * A key that is missing here or unknown there fails the type check, also within headerIcons.
 */
const en: typeof zh = {
  homeNotSummary: 'No description',
  homeChangeText: 'Refresh',
  homeFollow: 'Follow',
  homeTitleMy: 'My Profile',
  homeGuessTitle: 'More Like This',
  homeTypeIndexText: 'Home',
  homeTypeProfileText: 'Me',
  homeVInputValue: 'Search for…',
  SCourse: 'Course',
  SSpecial: 'Subject',
  SExam: 'Exam',
  SClass: 'Class',
  SGensee: 'Live',
  SActivity: 'Survey',
  Wbhuodong: '外部活动',
  headerIcons: {
    homes: 'Choose a home page',
    voice: 'Voice assistant',
    scan: 'Scan',
    message: 'Messages',
    setting: 'Settings',
    createLive: 'New live session',
  },
  updataLoginInfoTip: 'updated login session,please try!',
  noNet: 'net is not working',
}

export default en
