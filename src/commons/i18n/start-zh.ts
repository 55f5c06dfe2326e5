/** What the home page and the messages over it say. It travels with the start-up script. */
export default {
  notice: '提示',
  wifiSlowSpeed: '当前网络状态不佳，请稍后再试',
  needsFreshPage: '重新加载页面后才能继续',
  updateTitle: '更新提示',
  updateAppDes: '发现新版本{0}，是否前去更新？',
  settingspushMsgTitle: '推送消息',
  settingspushMsgContent: '新的推送消息',
}
