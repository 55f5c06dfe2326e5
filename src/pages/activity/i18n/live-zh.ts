/** What the live rooms say beside the `gensee` texts. */
export default {
  enter: '进入直播',
  notReady: {
    title: '温馨提示',
    creating: '直播创建中',
    failed: '直播创建失败',
    confirm: '确定',
  },
  unreleased: '未发布',
  notBegun: '未开始',
  awaited: '直播即将开始，请稍候',
  revoked: '已撤销',
  pausing: '直播稍后继续',
  noStartHere: '暂不支持微信端开启直播',
  noPicture: '直播暂无画面',
  reopen: '重新进入',
  noVideo: '直播暂无视频',
  collect: '收藏',
  records: '考试记录',
  points: '分',
  /** `app`: beside the phone's own room. */
  notices: {
    app: {
      notTalk: '您被管理员禁言',
      openTalk: '您被管理员取消禁言',
      allNotTalk: '全员禁言,只有讲师可以发言',
      allOpenTalk: '全员取消禁言',
      otherNotTalk: '{0} 被管理员 禁言',
      otherOpenTalk: '{0} 被管理员 取消禁言',
    },
    web: {
      notTalk: '您被管理员禁言',
      openTalk: '您被管理员取消禁言',
      allNotTalk: '全员禁言',
      allOpenTalk: '全员取消禁言',
      otherNotTalk: '{0}被管理员禁言',
      otherOpenTalk: '{0}被管理员取消禁言',
    },
  },
  muted: '禁言中',
  comment: '留下你精彩的评论吧',
  chatOff: '聊天暂不可用',
  notSent: '发送失败，请重试',
  /** By the reason that the messaging service gives. */
  causes: {
    超时: '发送超时，请重试',
    在黑名单中: '您已被禁言，无法发言',
    不在聊天室中: '聊天正在重新连接，请稍后重试',
  },
  offline: '网络已断开，内容已保留，请恢复后再发送',
  board: {
    full: '全屏查看',
    window: '退出全屏',
    empty: '讲师还没有展示内容',
    page: '第 {0} 页，共 {1} 页',
  },
}
