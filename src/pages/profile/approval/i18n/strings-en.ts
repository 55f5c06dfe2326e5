import zh from './strings-zh'

// The platform has all others in Chinese only.
const en: typeof zh = {
  myApproval: {
    ...zh.myApproval,
    pageTitle: 'My approval',
    tabItem: ['Pending', 'Approved', 'I initiated'],
    approverIsBlank: '审批人为空',
  },
}

export default en
