/**
 * Holds the Chinese class texts, whose shape the English table follows.
 */
export default {
  classWeek: ['周日', '周一', '周二', '周三', '周四', '周五', '周六'],
  stateKey: {
    activityStatus: { 1: '未开始', 2: '进行中', 3: '已结束' } as Record<number, string>,
    iscompulsory: ['选', '必'],
  },
}
