import type zh from './strings-zh'

const en: typeof zh = {
  homeTypeIndexText: 'Home',
  homeTypeProfileText: 'Me',
  homeSignOut: 'Log out',
  SCourse: 'Course',
  SExam: 'Exam',
}

export default en
