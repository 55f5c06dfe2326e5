/*
 * Builds the menu of the profile home out of fixed rows. Rows become items in group, getExendMenu
 * puts the groups together, and menuFor lays the organisation's rules and the member's grants over
 * them. Nothing is kept between calls: the menu is made anew, so its names follow the language and
 * a rule never changes the rows themselves.
 */
import {
  Award,
  Bell,
  BookOpen,
  BriefcaseBusiness,
  ChartColumn,
  ClipboardCheck,
  ClipboardList,
  Download,
  FileQuestion,
  Gamepad2,
  Globe,
  GraduationCap,
  Layers,
  Library,
  type LucideIcon,
  MessagesSquare,
  Package,
  Presentation,
  ReceiptText,
  Rss,
  ShoppingBag,
  Stamp,
  Star,
  Trophy,
  UserCog,
  Users,
} from '@lucide/vue'
import { texts } from '@/i18n'
import type zh from './i18n/strings-zh'

/**
 * A key whose text isn't a plain string turns into never and drops out of the union, so a nested
 * set of texts can't serve as a label.
 */
type Label = { [K in keyof typeof zh]: (typeof zh)[K] extends string ? K : never }[keyof typeof zh]

export interface MenuItem {
  id: string
  key: string
  name: string
  icon: LucideIcon
  /** Of the route that it opens. */
  url: string
  /**
   * Counts from 0 within the group, unless a rule gives another number.
   */
  sort: number
  /** The id of its group. */
  parent: string
  /**
   * False in the built-in menu means that a grant is needed; what menuFor returns has it true
   * throughout.
   */
  isShow: boolean
}

export interface MenuGroup {
  id: string
  key: string
  name: string
  /**
   * menuFor leaves the groups in the order of getExendMenu and doesn't sort by this.
   */
  sort: number
  isShow: boolean
  childs: MenuItem[]
}

/** What the organisation can change of an item. */
export interface MenuRule {
  /**
   * Compared with the keys of items; a rule with the key of a group changes nothing in menuFor.
   */
  key: string
  /**
   * An empty name keeps the built-in one.
   */
  name?: string
  sort?: number
  /**
   * False hides the item even from those who were granted it; true doesn't stand in for a grant.
   */
  isShow?: boolean
}

/**
 * Key and label are apart because they can differ: the item 'wodexiashu' takes its name from
 * 'subordinate'.
 */
type Row = [key: string, label: Label, icon: LucideIcon, url: string]

const STUDY: Row[] = [
  ['profileMyTask', 'profileMyTask', ClipboardList, '/profile/mytasks'],
  ['profileMyCourse', 'profileMyCourse', BookOpen, '/profile/mycourse'],
  ['profileMySubject', 'profileMySubject', Layers, '/profile/mysubject'],
  ['profileExternal', 'profileExternal', Globe, '/profile/externalaCtivity'],
  ['profileMyExam', 'profileMyExam', ClipboardCheck, '/profile/myexam'],
  ['profileMyResearch', 'profileMyResearch', FileQuestion, '/profile/myresearch'],
  ['profileMyClass', 'profileMyClass', GraduationCap, '/profile/myclass'],
  ['profileMyZS', 'profileMyZS', Award, '/profile/mycert'],
  ['profileMyGangweiLearn', 'profileMyGangweiLearn', BriefcaseBusiness, '/profile/jobs'],
  ['profileStudyBill', 'profileStudyBill', ReceiptText, '/profile/mystudybill'],
]

const JOIN: Row[] = [
  ['profileMyAsk', 'profileMyAsk', MessagesSquare, '/profile/myAsk'],
  ['profileMyKnowledge', 'profileMyKnowledge', Library, '/profile/myknowledge'],
  ['profileMyGensee', 'profileMyGensee', Rss, '/profile/mygensee'],
  ['myMatch', 'myMatch', Trophy, '/profile/mymatch'],
  ['enterGame', 'enterGame', Gamepad2, '/game'],
  ['profileMall', 'profileMall', ShoppingBag, '/integral-mall/index'],
  ['profileMallOrder', 'profileMallOrder', Package, '/my-integral-mall-order'],
  ['profileMyDown', 'profileMyDown', Download, '/profile/myDownload'],
  ['profileCollection', 'profileCollection', Star, '/profile/myCollection/0'],
]

const OTHER: Row[] = [
  ['profileDataBoard', 'profileDataBoard', ChartColumn, '/dashList'],
  ['profileNotice', 'profileNotice', Bell, '/profile/business-notice'],
]

/**
 * 'wodeshenpi' isn't in GRANTED, so it shows as soon as the group itself does.
 */
const ROLES: Row[] = [
  ['banwuguanli', 'profileImHeadmaster', UserCog, '/profile/train'],
  ['woshizhuanjia', 'profileImExpert', Award, '/profile/expert'],
  ['woshijiangshi', 'profileImlecturer', Presentation, '/profile/lecturer'],
  ['wodexiashu', 'subordinate', Users, '/profile/mySubordinate'],
  ['wodeshenpi', 'approval', Stamp, '/profile/myApproval'],
]

/** Hidden until the back end has granted them. */
const GRANTED = ['profileDataBoard', 'banwuguanli', 'woshizhuanjia', 'woshijiangshi', 'wodexiashu']

/**
 * The place of a row gives both its id and its first sort: the third row of group '5' gets id '52'
 * and sort 2. Moving a row therefore changes both.
 */
function group(id: string, label: Label, sort: number, rows: Row[], isShow = true): MenuGroup {
  const { profileStrings } = texts
  const childs = rows.map(([key, name, icon, url], place) => ({
    id: `${id}${place}`,
    key,
    name: profileStrings[name],
    icon,
    url,
    sort: place,
    parent: id,
    isShow: !GRANTED.includes(key),
  }))
  // The label doubles as the key of the group, and that key is what menuFor looks for among the
  // grants.
  return { id, key: label, name: profileStrings[label], sort, isShow, childs }
}

/** The whole menu, in the language in force. */
export const getExendMenu = (): MenuGroup[] => [
  group('5', 'profileMyRole', 0, ROLES, false),
  group('1', 'profileMyStudy', 1, STUDY),
  group('3', 'profileMyjoin', 3, JOIN),
  group('4', 'profileMenuOther', 4, OTHER),
]

/** The menu as the organisation wants it, with what this member was granted. Without rules it is all there. */
export function menuFor(granted: ReadonlySet<string>, rules: MenuRule[]): MenuGroup[] {
  // Of several rules with the same key the last one counts.
  const ruled = new Map(rules.map((rule) => [rule.key, rule]))
  // Gives a list of one item or none, so that flatMap can rename and drop in one go.
  const asRuled = (item: MenuItem): MenuItem[] => {
    const { name, sort, isShow } = ruled.get(item.key) ?? {}
    if (isShow === false || !(item.isShow || granted.has(item.key))) return []
    // A sort of 0 counts, an empty name doesn't. If a rule gives 'profileMyExam' sort 0, it ties
    // with 'profileMyTask'; the sorting is stable, so the task stays first and the exam comes
    // second.
    return [{ ...item, name: name || item.name, sort: sort ?? item.sort, isShow: true }]
  }
  // Groups without their grant go first, and at the end those whose items have all been dropped,
  // so no heading stands over nothing.
  return getExendMenu()
    .filter((one) => one.isShow || granted.has(one.key))
    .map((one) => ({
      ...one,
      isShow: true,
      childs: one.childs.flatMap(asRuled).toSorted((left, right) => left.sort - right.sort),
    }))
    .filter((one) => one.childs.length > 0)
}
