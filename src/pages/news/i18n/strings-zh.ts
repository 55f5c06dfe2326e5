export default {
  title: '资讯',
  all: '全部',
  newNotSummary: '暂无摘要',
}
