/*
 * English labels for starting an exam and for its history, typed by the Chinese ones.
 */
import type zh from './strings-zh'

const en: typeof zh = {
  exam: {
    startExam: 'Start',
    keepExam: 'Continue',
    reExam: 'Resit',
    records: {
      examTime: 'Date',
      submitTime: 'Date',
      title: 'History',
      state: 'Status',
      score: 'Score',
    },
  },
}

export default en
