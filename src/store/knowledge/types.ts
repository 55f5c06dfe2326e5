export interface KnowledgeItem {
  id: string
  name: string
  /** File type. */
  type: number
  uploadMember?: { id?: string; fullName?: string }
  /** Price of a download in points. */
  integral?: number
  downloadMemberCount?: number
  browseCount?: number
  /** From 0 to 10; 0 is not rated yet. */
  avgScore?: number
  /** 0 awaiting review, 1 published, 2 refused. */
  auditStatus: number
  /** 1: it can't be downloaded. */
  allowDown?: number
  /** Of its file, or of a package of web pages. */
  resourceId: string
  /** Of a single web page. */
  url?: string
  [field: string]: unknown
}

export interface KnowledgeCategory {
  id: string
  name: string
  parentId?: string
  /** Ids from the root on, joined by commas; each comma is a level. */
  path?: string
  children?: KnowledgeCategory[]
  childCatalogs?: KnowledgeCategory[]
  /** A long list of children is open. */
  show?: boolean
}

/** An entry of a packaged web item. */
export interface ScormNode {
  id: string
  title: string
  url?: string | undefined
  children?: ScormNode[]
  [field: string]: unknown
}
