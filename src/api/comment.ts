import { settings } from '@/commons/session/settings'

const { urlRoot } = settings().global

/** Addresses of comments, replies and their reports. */
export default {
  commentListUrl: `${urlRoot}system/comment/front`,
  replyListUrl: `${urlRoot}system/comment/reply`,
  judgeUrl: `${urlRoot}system/sensitive/judge-str`,
  commitCommentUrl: `${urlRoot}system/comment`,
  commitCommentReplyUrl: `${urlRoot}system/comment/reply`,
  praiseUrl: `${urlRoot}system/comment/praise`,
  cancelPraiseUrl: `${urlRoot}system/comment/cancel-praise`,
  submitTipoffUrl: `${urlRoot}system/comment-accuse/save`,
  delComment: `${urlRoot}system/comment`,
  delReply: `${urlRoot}system/comment/del-reply`,
}
