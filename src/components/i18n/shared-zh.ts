/** What the pieces say that several features share. */
export default {
  storageFull: '手机存储空间不足，内容暂时无法保存在本机，请尽快提交',
  kept: {
    resumed: '已恢复上次未提交的内容',
    discard: '放弃',
    discardAsk: '放弃未提交的内容？将恢复为已提交的版本，无法撤销。',
    changed: '您在其他设备上提交了不同的内容，请先选择保留哪一份',
    busy: '上一次提交尚未结束，请稍候再试',
    mine: '保留本机内容',
    theirs: '使用已提交的内容',
  },
  maybeSent: {
    message: '上次发送时没有收到回复，这条内容可能已送达，正在等待审核。要再发一次吗？',
    confirm: '再发一次',
    cancel: '先不发',
  },
  /** Between a label and what it says. */
  colon: '：',
  onAir: '直播中',
  rowActions: '更多操作',
  pointsUnsure: '网络中断，暂时无法确认积分是否已扣除，请稍后查看积分流水再操作',
  catalogue: '目录',
  study: {
    elsewhere: '您已在其他终端登录学习',
    goOnHere: '（点击目录，可继续学习）',
    openBook: '打开电子书',
    start: '开始学习',
    goOn: '继续学习',
    again: '再学一遍',
    next: '下一节',
    replay: '重新播放',
    collect: '收藏',
    cancelCollect: '取消收藏',
  },
  unfold: '展开',
  fold: '收起',
  picker: { year: '{0}年', month: '{0}月', day: '{0}日', hour: '{0}时', minute: '{0}分' },
}
