import zh from './unread-zh'

const en: typeof zh = {
  ...zh,
  datePicker: { ...zh.datePicker, weeks: ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'] },
}

export default en
