/*
 * Lays English calendar names over the Chinese table; the texts it doesn't replace stay Chinese.
 */
import zh from './unread-zh'

const en: typeof zh = {
  ...zh,
  datePicker: {
    ...zh.datePicker,
    weeks: ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'],
    months: [
      'January',
      'February',
      'March',
      'April',
      'May',
      'June',
      'July',
      'August',
      'September',
      'October',
      'November',
      'December',
    ],
    day: 'day',
  },
}

export default en
