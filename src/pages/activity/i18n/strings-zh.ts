/**
 * Chinese labels for exams; their shape is the type of the English ones.
 */
export default {
  exam: {
    startExam: '开始考试',
    keepExam: '继续考试',
    reExam: '重新考试',
    records: {
      examTime: '开考时间',
      submitTime: '交卷时间',
      title: '考试记录',
      state: '考试状态',
      score: '考试成绩',
    },
  },
}
