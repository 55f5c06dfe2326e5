/** What the home page and the messages over it say. It travels with the start-up script. */
export default {
  componentsResult: '确认',
  componentsMask: '正在加载中...',
  componentsListScrollTips1: '释放刷新',
  componentsListScrollTips2: '下拉刷新',
  componentsListScrollTips3: '加载中...',
  componentsListScrollTips4: '没有更多了',
  componentsStatusComponentsLoadError: '加载失败',
  componentsStatusComponentsLoadAgain: '重新加载',
  componentsStatusComponentsLoading: '努力加载中...',
  componentsStatusComponentsNoContent: '暂无内容',
  componentsStatusComponentsNoWifi: '暂无网络，请检查您的手机是否联网',
  search: '搜索',
  backToTop: '回到顶部',
  notBuilt: '此功能尚未开发',
  componentsCancel: '取消',
  refresh: '刷新',
  showPassword: '显示密码',
  /** What stands as a picture before a figure. */
  counts: {
    views: '浏览',
    downloads: '下载',
    praises: '赞',
    members: '参加人数',
    follows: '关注',
    score: '评分',
  },
}
