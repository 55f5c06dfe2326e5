import { lazily } from '../lazily'

/** 1: a course is to be published; 2: a class. */
export const approvalTypeOf = ({ businessId }: { businessId?: string }): string =>
  String(businessId ?? '').split('_')[1] ?? ''

/** What waits for a member's yes or no before it is published, and what the member has put forward. */
export const approval = {
  /** Breaks off the request for the list that is still under way. */
  state: { previousRequest: undefined as (() => void) | undefined },
  actions: lazily(() => import('./approvalActions'), {
    getUserApprovalList: 0,
    getApprovalDesc: 0,
    getApprovalCourseDesc: 0,
    getApprovalCourseList: 0,
    getApprovalClassList: 0,
    getPublished: 0,
    nameApprovals: 0,
    approvalOperate: 0,
    approvalRevoke: 0,
    getApprovalMembers: 0,
    ifExistTask: 0,
    getUserWorkFlowCount: 0,
    setApprovalsListIndex: 0,
    udpateApprovalsListStatus: 0,
  }),
}
