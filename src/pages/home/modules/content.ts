import { allScreens } from '@/commons/links/allScreens'
import { businessKinds, openObject } from '@/commons/links/objectKinds'
import { rootVm } from '@/commons/session/setVm'
import { store } from '@/store/store'
import { texts } from '@/i18n'
import { NAMES } from '@/store/home/details'
import type { HomeContentItem, RankStudyItem } from '@/store/home/types'

type Label = 'SClass' | 'SGensee' | 'SExam' | 'SActivity' | 'Wbhuodong' | 'SCourse' | 'SSpecial'

interface Kind {
  label: Label
  /** Default picture. */
  cover: string
  /** Business type of the link that opens it. */
  link?: number
}

const KINDS: Partial<Record<string, Kind>> = {
  1: { label: 'SClass', cover: 'class', link: 5 },
  2: { label: 'SGensee', cover: 'gensee', link: 6 },
  3: { label: 'SExam', cover: 'exam', link: 3 },
  4: { label: 'SActivity', cover: 'activity', link: 4 },
  6: { label: 'Wbhuodong', cover: 'cover_external' },
  9: { label: 'SCourse', cover: 'course', link: 1 },
  10: { label: 'SSpecial', cover: 'subject', link: 2 },
}

/** Detail records count the same things by different fields. */
const COUNTS = ['visits', 'browseCount', 'joinNumber']

const firstOf = (item: HomeContentItem, fields: string[]) =>
  fields.map((field) => item[field]).find((value) => value !== undefined && value !== null)

/** A content of any kind, as a card shows it. */
export function cardOf(item: HomeContentItem) {
  const kind = KINDS[item.dataType]
  const count = firstOf(item, COUNTS)
  const isAssessed = kind?.link === 3 || kind?.link === 4
  return {
    name: String(firstOf(item, NAMES) ?? ''),
    /** Some kinds aren't counted. */
    count: count === undefined ? undefined : Number(count) || 0,
    label: kind ? texts.homeStrings[kind.label] : '',
    cover: isAssessed ? item.coverIdPath || item.coverPath : item.coverPath || item.imagePath,
    coverKind: kind?.cover ?? 'course',
  }
}

interface Link {
  type: number
  id: string
  subjectType?: number | undefined
  url?: string | undefined
}

function openLink(link: Link): void {
  const { login } = store.state
  if (login.isLogin) return quietly(store.dispatch('gotoLinkBybusinessType', link))
  // The sign-in comes first and leads on from there.
  void openObject(businessKinds[link.type]!, link.id)
}

// The actions tell the member themselves what went wrong.
const quietly = (opened: Promise<unknown>) => void opened.catch(() => {})

export function openContent(item: HomeContentItem): void {
  const { dataId: id } = item
  const type = KINDS[item.dataType]?.link
  const url = item.url as string | undefined
  const subjectType = item.subjectType as number | undefined
  if (type) openLink({ type, id, subjectType, url })
  else if (item.dataType === 6) {
    if (!store.state.login.isLogin) return void rootVm.$router.push('/login')
    const open = () => store.dispatch('gotoEexternalActivity', { id, url, isOutSubject: true })
    quietly(allScreens().then(open))
  }
}

/** Anything else is a subject, also what doesn't say. */
export const isCourse = ({ businessType }: RankStudyItem): boolean => String(businessType) === '0'

export function openCourseOrSubject(item: RankStudyItem): void {
  const { id, subjectType, url } = item
  openLink({ type: isCourse(item) ? 1 : 2, id, subjectType, url })
}

export function openKnowledge(id: string): void {
  if (store.state.login.isLogin) {
    return quietly(store.dispatch('validateKnowledgeInfo', { knowledgeId: id }))
  }
  void openObject('knowledge', id)
}

/** How the route of the question details calls a question. */
export const QUESTION = 1
