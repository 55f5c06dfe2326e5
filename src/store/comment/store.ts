import { lazily } from '../lazily'
import type { Context } from '../types'
import type { CommentRecord, Filed, Remark, ReplyRecord } from './types'
import { type Id, sameId } from '../records'
import { sets } from '../sets'

export type { ShareTemplate } from './componentActions'

const state = {
  /** Whose comments these are. */
  businessId: undefined as Id | undefined,
  filed: {} as Filed,
  /** The next page to load. */
  page: 1,
  pagesize: 8,
  loading: false,
  /** The last page could not be loaded. */
  loadFailed: false,
  recordCount: 0,
  commentList: [] as CommentRecord[],
  /** Page titles of the sections. */
  headerTitle: {
    course: '',
    subject: '',
    activity: '',
    knowledge: '',
    shop: '',
    match: '',
  } as Record<string, string>,
  /** A copy of the comment whose replies are shown. */
  commentInfo: { replies: [] } as Partial<CommentRecord>,
  /** Where that comment stood when it was opened. Its id tells where it stands now. */
  commentIndex: undefined as number | undefined,
  routerGo: false,
}
export type CommentState = typeof state

const set = sets<CommentState>()

/** Changes the replies of a comment in the list, and of its copy when that is the open one. */
function changeReplies(
  { commentList, commentInfo }: CommentState,
  id: Id | undefined,
  change: (replies: ReplyRecord[]) => ReplyRecord[],
) {
  const listed = commentList.find((comment) => sameId(comment.id, id))
  const open = sameId(commentInfo.id, id) ? commentInfo : undefined
  const before = listed?.replies ?? open?.replies ?? []
  const replies = change(before)
  for (const comment of [listed, open]) {
    if (!comment) continue
    comment.replies = replies
    const count = (comment.commentCount ?? 0) + replies.length - before.length
    comment.commentCount = Math.max(count, 0)
  }
}

/** The discussion of the object on the screen. */
export const comment = {
  state,

  mutations: {
    COMMENT_SET_HEADER_TITLE(
      { headerTitle }: CommentState,
      { name, value }: { name: string; value: string },
    ) {
      headerTitle[name] = value
    },
    COMMENT_SET_BUSINESS: set('businessId'),
    COMMENT_SET_FILED: set('filed'),
    GET_COMMENT_LIST: set('commentList'),
    /** A new comment stands below the pinned ones. */
    COMMIT_COMMENT({ commentList }: CommentState, written: CommentRecord) {
      const place = commentList.findIndex(({ topStatus }) => topStatus !== 1)
      commentList.splice(place < 0 ? commentList.length : place, 0, written)
    },
    /** Adds to the open comment, or to the one that `commentId` names. */
    COMMIT_REPLY(
      comment: CommentState,
      { item, commentId }: { commentIndex?: number; commentId?: Id; item: ReplyRecord },
    ) {
      changeReplies(comment, commentId ?? comment.commentInfo.id, (replies) =>
        // It may have been read meanwhile.
        replies.some(({ id }) => sameId(id, item.id)) ? replies : [...replies, item],
      )
    },
    SET_COMMIT_REPLY(comment: CommentState, replies: ReplyRecord[]) {
      changeReplies(comment, comment.commentInfo.id, () => replies)
    },
    COMMENT_SET_PRAISE(_: CommentState, { remark, praiseId }: { remark: Remark; praiseId: Id }) {
      remark.praiseId = praiseId
      remark.praiseCount = Math.max((remark.praiseCount ?? 0) + (praiseId ? 1 : -1), 0)
    },
    CHANGE_COMMENT_PAGE: set('page'),
    CHANGE_LOADING: set('loading'),
    COMMENT_LOAD_FAILED: set('loadFailed'),
    CHANGE_RECORD_COUNT: set('recordCount'),
    GET_COMMENT_INFO(comment: CommentState, id: Id) {
      const index = comment.commentList.findIndex((one) => sameId(one.id, id))
      if (index < 0) return
      comment.commentInfo = { ...comment.commentList[index] }
      comment.commentIndex = index
    },
  },

  actions: {
    getCommentInfo({ commit }: Context<CommentState>, id: Id): Promise<void> {
      commit('GET_COMMENT_INFO', id)
      return Promise.resolve()
    },
    ...lazily(() => import('./actions'), {
      getCommentList: 0,
      takeComments: 0,
      renewComments: 0,
      delComment: 0,
      delReply: 0,
      findPraise: 0,
    }),
    ...lazily(() => import('./postActions'), {
      judgeComment: 0,
      commitComment: 0,
      judgeReply: 0,
      commitReply: 0,
      commitReplyMatch: 0,
    }),
    ...lazily(() => import('./componentActions'), {
      componentsCanPraise: 0,
      componentsCancelPraise: 0,
      componentsResultCommit: 0,
      componentsJudgeComment: 0,
      componentsExamRecords: 0,
      componentsEpubScanView: 0,
      componentsPublicNotice: 0,
      componentsScore: 0,
      componentsScoreSubmit: 0,
      componentsScoreSubmitMatch: 0,
      componentsShareCount: 0,
      componentsResearchShareCount: 0,
      componentsShareTempUrl: 0,
      componentsSubmitTipoffUrl: 0,
    }),
  },
}
