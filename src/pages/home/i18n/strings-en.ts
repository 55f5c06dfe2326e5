/*
 * English texts that must have exactly the keys of strings-zh, checked by type.
 */
import type zh from './strings-zh'

const en: typeof zh = {
  homeTypeIndexText: 'Home',
  homeTypeProfileText: 'Me',
  homeSignOut: 'Log out',
  SCourse: 'Course',
  SExam: 'Exam',
  noNet: 'net is not working',
  updataLoginInfoTip: 'updated login session,please try!',
}

export default en
