import zh from './strings-zh'
import unread from './unread-en'

/** Dashboards themselves speak Chinese in both languages. */
const en: typeof zh = {
  datePicker: {
    ...zh.datePicker,
    ...unread.datePicker,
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
  operation: zh.operation,
  feedback: {
    choose: 'Please choose what it is about',
    sent: 'Feedback sent, thank you',
    failed: "That couldn't be sent. Please try again",
  },
}

export default en
