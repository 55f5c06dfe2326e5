import { at } from './at'

/** Addresses of comments, replies and their reports. */
export default {
  commentListUrl: at('system/comment/front'),
  replyListUrl: at('system/comment/reply'),
  judgeUrl: at('system/sensitive/judge-str'),
  commitCommentUrl: at('system/comment'),
  commitCommentReplyUrl: at('system/comment/reply'),
  praiseUrl: at('system/comment/praise'),
  cancelPraiseUrl: at('system/comment/cancel-praise'),
  submitTipoffUrl: at('system/comment-accuse/save'),
  delComment: at('system/comment'),
  delReply: at('system/comment/del-reply'),
}
