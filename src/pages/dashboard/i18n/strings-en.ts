import type zh from './strings-zh'
import unread from './unread-en'

/** Dashboards themselves speak Chinese in both languages. */
const en: typeof zh = {
  ...unread,
  feedback: {
    choose: 'Please choose what it is about',
    sent: 'Feedback sent, thank you',
    failed: "That couldn't be sent. Please try again",
  },
}

export default en
