import unread from './unread-zh'

export default {
  datePicker: {
    ...unread.datePicker,
    months: [
      '一月',
      '二月',
      '三月',
      '四月',
      '五月',
      '六月',
      '七月',
      '八月',
      '九月',
      '十月',
      '十一月',
      '十二月',
    ],
    day: '天',
    enter: '确定',
    cancel: '取消',
  },
  operation: {
    ...unread.operation,
    dashboardTitle: '数据看板',
    days: '天数',
    number: '人数',
    resources: '资源',
    status: '学习',
  },
  feedback: {
    choose: '请选择问题类型',
    sent: '反馈已提交，谢谢',
    failed: '提交失败，请重试',
  },
}
