/*
 * Chinese texts of the dashboard, whose shape the English ones must match.
 */
import unread from './unread-zh'

export default {
  ...unread,
  feedback: {
    choose: '请选择问题类型',
    sent: '反馈已提交，谢谢',
    failed: '提交失败，请重试',
  },
}
