import type { Id } from '../records'
import { type MapContent, type MapNode, NodeKind, type Subordinate } from './types'

/** Of lecturers, their levels and development posts. */
export const SHORT = 8
const USUAL = 10

/** A name, which some records don't have. */
type Name = string | null | undefined

export const shortened = (name: Name, most: number): string =>
  name && name.length > most ? `${name.slice(0, most)}...` : (name ?? '')

interface Source {
  id: Id
  name?: Name
  kind: number
  category: number
  most?: number
}

/** A node, with all that its record says. */
export const mapNode = (
  { id, name, kind, category, most = USUAL }: Source,
  record: object = {},
): MapNode => ({
  ...record,
  name: String(id),
  originalName: name ?? '',
  showName: shortened(name, most),
  category,
  disType: kind,
})

const REQUIRED = ['选修', '必修']
const STATUS = ['未开始', '学习中', '已完成', '已放弃', '已完成']

interface Progress {
  isRequired?: number
  finishStatus?: number
}

export const progressTexts = ({ isRequired, finishStatus }: Progress) => ({
  required: REQUIRED[isRequired ?? -1],
  status: STATUS[finishStatus ?? -1],
})

/** A course or subject as a node; `isCourse` where the list has nothing else. */
export const contentNode = (
  content: MapContent,
  { category }: MapNode,
  isCourse = false,
): MapNode & MapContent =>
  mapNode(
    {
      id: content.courseId,
      name: content.courseName,
      kind: content.businessType && !isCourse ? NodeKind.subject : NodeKind.course,
      category,
    },
    content,
  ) as MapNode & MapContent

export const subordinateNode = (item: Subordinate, { category }: MapNode) =>
  mapNode(
    { id: item.memberId, name: item.memberName, kind: NodeKind.person, category },
    item,
  ) as MapNode & Subordinate
