import { at } from '../at'

/** Addresses of approvals, built anew at each call. */
export const approvalAPI = () => ({
  approval: {
    userWorkFlowCount: at('workflow/userWorkFlowCount'),
    list: at('system/student-approved-record-like'),
    operate: at('system/approval-template/operate'),
    desc: at('system/approved-record-detail'),
    revoke: at('system/approval-template/revoke'),
    members: at('system/approval-template/find-member-ids'),
    ifExistTask: at('workflow/ifExistTask'),
  },
})
