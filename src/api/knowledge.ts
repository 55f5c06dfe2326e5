/*
 * Fixes its addresses at import, in two forms: most begin with urlRoot, while `askfile` has the
 * back end's host in front.
 */
import { settings } from '@/commons/session/settings'
import { at } from './at'

const { backendUrl, urlRoot } = settings().global

/** Addresses of the knowledge base. */
export default {
  knowledgeFront: at('course-study/knowledge/front'),
  askfile: `${backendUrl}/${urlRoot}course-study/file/safe`,
  askfileUrl: at('human/file/down-encode'),
  knowledgeCategory: at('course-study/knowledge-category/chooser'),
  knowledgefirst: at('course-study/knowledge-category/front/first'),
  knowledgechildren: at('course-study/knowledge-category/front/children'),
  systemCollectUrl: at('system/collect'),
  knowledgeDownloadUrl: at('course-study/knowledge/down'),
  knowledgeScoreUrl: at('course-study/knowledge/score'),
  scoreUrl: at('course-study/score'),
  shareKnowledgeDetailUrl: '/#/knowledgeDetail?',
  judegKnowledgeDownload: at('course-study/knowledge/is-member-downloaded'),
}
