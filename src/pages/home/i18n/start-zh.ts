/** What the home page says before the other texts have arrived. */
export default {
  homeSignOut: '退出当前账号',
  homeNotSummary: '暂无摘要',
  homeChangeText: '换一批',
  homeFollow: '关注',
  homeTitleMy: '个人中心',
  homeGuessTitle: '猜你喜欢',
  homeTypeIndexText: '首页',
  homeTypeProfileText: '我的',
  homeVInputValue: '请输入你想要搜索的内容',
  SCourse: '课程',
  SSpecial: '专题',
  SExam: '考试',
  updataLoginInfoTip: '登录时效已更新,请重试',
  noNet: '暂无网络',
}
