/** What the home page says before the other texts have arrived. */
export default {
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
  SClass: '班级',
  SGensee: '直播',
  SActivity: '调研',
  Wbhuodong: '外部活动',
  /** What the icons of the home frame's header lead to. */
  headerIcons: {
    homes: '切换首页',
    voice: '语音助手',
    scan: '扫一扫',
    message: '消息',
    setting: '设置',
    createLive: '创建直播',
  },
  updataLoginInfoTip: '登录时效已更新,请重试',
  noNet: '暂无网络',
}
