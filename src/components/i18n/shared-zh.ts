/** What the pieces say that several features share. */
export default {
  storageFull: '手机存储空间不足，内容暂时无法保存在本机，请尽快提交',
  onAir: '直播中',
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
