import type zh from './start-zh'

const en: typeof zh = {
  homeSignOut: 'Log out',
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
  updataLoginInfoTip: 'updated login session,please try!',
  noNet: 'net is not working',
}

export default en
