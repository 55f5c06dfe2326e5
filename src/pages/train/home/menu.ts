import {
  BookOpen,
  CalendarDays,
  ChartNoAxesColumn,
  ClipboardList,
  ClipboardPen,
  GraduationCap,
  Images,
  Info,
  type LucideIcon,
  MessagesSquare,
  PencilRuler,
  ScanLine,
  Users,
  Vote,
} from '@lucide/vue'
import type { RouteLocationRaw } from 'vue-router'
import type { texts } from '@/i18n'
import type { Id } from '@/store/records'

export interface ClassMenuEntry {
  name: keyof typeof texts.trainStrings.common.iconList
  icon: LucideIcon
  /** Of the kinds of activities whose tasks put a dot on the entry. */
  hintIndex?: number[]
  /** Among the news of the class, where 8 are its notices. */
  aHintIndex?: number
  to: (id: Id) => RouteLocationRaw
}

const at =
  (name: string) =>
  (id: Id): RouteLocationRaw => ({ name, params: { id: String(id) } })

/** The places of a class, those needed daily first. Long names stand beside short ones, which leave them room. */
export const menuData: ClassMenuEntry[] = [
  { name: 'calendar', icon: CalendarDays, to: at('calendar') },
  { name: 'signup', icon: ScanLine, to: at('sign') },
  { name: 'job', icon: ClipboardPen, hintIndex: [5], to: at('joblist') },
  { name: 'exam', icon: PencilRuler, hintIndex: [1, 7, 9], to: at('class-exam') },
  { name: 'course', icon: BookOpen, hintIndex: [8], to: at('resources') },
  { name: 'research', icon: ClipboardList, hintIndex: [3], to: at('class-research') },
  {
    name: 'evalue',
    icon: GraduationCap,
    hintIndex: [2],
    to: (id) => ({ path: '/activity/research/list', query: { pushType: 'assess', classId: id } }),
  },
  { name: 'album', icon: Images, aHintIndex: 11, to: at('classAlbum') },
  { name: 'classDiscuss', icon: MessagesSquare, aHintIndex: 9, to: at('classDiscuss') },
  { name: 'vote', icon: Vote, aHintIndex: 10, to: at('classList') },
  { name: 'book', icon: Users, to: at('classBook') },
  {
    name: 'ranking',
    icon: ChartNoAxesColumn,
    to: (id) => ({ name: 'rankinglist', params: { id: String(id), rankingRule: '1' } }),
  },
  { name: 'classInfo', icon: Info, to: at('info') },
]
