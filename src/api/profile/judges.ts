import { at } from '../at'

/** Addresses of the member's works and judging, built anew at each call. */
export const judgesAPI = () => ({
  judges: {
    judgesList: at('microclass/works-jury/my-review-works'),
    worksList: at('microclass/works/find'),
    worksDeatil: at('microclass/works-front'),
    worksProgress: at('microclass/works/progress?worksId='),
    relevantWork: at('microclass/works-front/find-relevant-works'),
    delWork: at('microclass/works/'),
    personalCenter: at('microclass/competition/personal-center'),
    matchWorks: at('microclass/competition-process/personal-center'),
    worksZan: at('microclass/works-front/praise'),
    scoreTableInfo: at('exam/research-record/front/research-detail'),
    scoreSubmit: at('exam/research-answer-record/front/submit'),
    submitFirst: at('exam/research-record/research'),
    editTableInfo: at('exam/research-record/front/detail'),
  },
})
