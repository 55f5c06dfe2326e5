import zh from './strings-zh'

/** Dashboards themselves speak Chinese in both languages. */
const en: typeof zh = {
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
  operation: zh.operation,
  feedback: {
    choose: 'Please choose what it is about',
    sent: 'Feedback sent, thank you',
    failed: "That couldn't be sent. Please try again",
  },
}

export default en
