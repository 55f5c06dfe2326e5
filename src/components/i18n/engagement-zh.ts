/** What comments, ratings, shares, rewards and exam attempts say beside the shared component texts. */
export default {
  lecturer: '讲师',
  headTeacher: '班主任',
  rateWork: '请对作品进行评分',
  filter: '筛选',
  /** Filters of works; competitions speak Chinese in both languages. */
  works: {
    allTypes: '全部类别',
    allStages: '全部赛程',
    rated: '已评',
    withdrawAsk: '确定取消报名吗？',
    release: '发布',
  },
  share: {
    copy: '复制链接',
    message: '短信',
    copied: '复制成功',
    copyFailed: '复制失败',
    failed: '分享失败',
  },
  reward: {
    give: '打赏',
    giveNow: '立即打赏',
    count: '共{0}次打赏',
    nobody: '暂无打赏，快来成为TA的第一个支持者吧~',
    points: '打赏积分',
    own: '自定义积分',
    ownHint: '请输入积分',
    noAmount: '请选择打赏积分',
    done: '打赏成功',
  },
  exam: {
    source: '来源 ',
    seeRecords: '查看考试记录',
    duration: '(考试时长：{0}分钟)',
  },
}
