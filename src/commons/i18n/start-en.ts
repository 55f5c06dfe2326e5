/** What the home page and the messages over it say. It travels with the start-up script. */
export default {
  notice: 'Notice',
  wifiSlowSpeed: '当前网络状态不佳，请稍后再试',
  needsFreshPage: 'Reload the page to go on',
  updateTitle: 'Notice',
  updateAppDes: 'New version arrival {0}，update now?',
  settingspushMsgTitle: 'Notification',
  settingspushMsgContent: 'New notification',
}
