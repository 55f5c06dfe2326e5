export default {
  classWeek: ['周日', '周一', '周二', '周三', '周四', '周五', '周六'],
}
