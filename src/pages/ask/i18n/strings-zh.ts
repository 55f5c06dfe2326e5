/**
 * Chinese texts, whose keys set the shape for the English ones.
 */
export default {
  playVideo: '播放视频',
  kFollow: '关注',
  kFollowActive: '已关注',
  askFollowSuccess: '关注成功',
  askCancelfollowSuccess: '取消关注成功',
  askOpen: '展开',
  askTakeUp: '收起',
}
