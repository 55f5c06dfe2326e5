import { settings } from '@/commons/session/settings'

const { backendUrl, urlRoot } = settings().global

/** Addresses of the knowledge base. */
export default {
  knowledgeFront: `${urlRoot}course-study/knowledge/front`,
  askfile: `${backendUrl}/${urlRoot}course-study/file/safe`,
  askfileUrl: `${urlRoot}human/file/down-encode`,
  knowledgeCategory: `${urlRoot}course-study/knowledge-category/chooser`,
  knowledgefirst: `${urlRoot}course-study/knowledge-category/front/first`,
  knowledgechildren: `${urlRoot}course-study/knowledge-category/front/children`,
  systemCollectUrl: `${urlRoot}system/collect`,
  knowledgeDownloadUrl: `${urlRoot}course-study/knowledge/down`,
  knowledgeScoreUrl: `${urlRoot}course-study/knowledge/score`,
  scoreUrl: `${urlRoot}course-study/score`,
  shareKnowledgeDetailUrl: '/#/knowledgeDetail?',
  judegKnowledgeDownload: `${urlRoot}course-study/knowledge/is-member-downloaded`,
}
