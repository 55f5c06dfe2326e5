/*
 * Describes the searchable kinds as data: for each, the scopes it belongs to, its heading, the
 * action that searches and the kind that opens a hit. groupsOf picks the entries for a scope. The
 * imports are types only, so the table pulls in neither texts nor store when it loads.
 */
import type { ObjectKind } from '@/commons/links/objectKinds'
import type { texts } from '@/i18n'
import type { FoundKind, TextSearch } from '@/store/home/searchTypes'

type SearchAction =
  | 'courseSearch'
  | 'subjectSearch'
  | 'examSearch'
  | 'activitySearch'
  | 'genseeSearch'
  | 'knowledgeExpert'
  | 'questionSearch'
  | 'topicExpert'
  | 'articleExpert'
  | 'classSearch'
  | 'matchSearch'

/**
 * One section of the search. A new kind needs an entry in groups, and its action has to be added
 * to SearchAction.
 */
export interface Group {
  /** As links, pushes and the headers of lists call it. */
  keys: string[]
  /**
   * A key and not the text itself, so the heading can be looked up once the texts are loaded.
   */
  title: keyof typeof texts.homeStrings
  kind: FoundKind
  /**
   * May differ from the scope: activity opens a questionnaire and gensee a live. openFound treats
   * subject and expert specially.
   */
  opens: ObjectKind
  action: SearchAction
  /**
   * Courses and subjects use searchContent, gensee uses subject, the rest name.
   */
  text: 'searchContent' | 'name' | 'subject'
  more?: Partial<TextSearch>
}

/**
 * Courses and subjects carry it as publishClient, knowledge as clientType.
 */
const PHONE = 2

/** What can be searched, in the order of the screen. */
export const groups: Group[] = [
  {
    keys: ['course'],
    title: 'SCourse',
    kind: 'Course',
    opens: 'course',
    action: 'courseSearch',
    text: 'searchContent',
    more: { type: 0, publishClient: PHONE },
  },
  {
    keys: ['subject', 'special'],
    title: 'SSpecial',
    kind: 'Special',
    opens: 'subject',
    action: 'subjectSearch',
    text: 'searchContent',
    more: { type: 2, publishClient: PHONE },
  },
  {
    keys: ['exam'],
    title: 'SExam',
    kind: 'Exam',
    opens: 'exam',
    action: 'examSearch',
    text: 'name',
  },
  {
    keys: ['activity', 'research'],
    title: 'SActivity',
    kind: 'Activity',
    opens: 'questionnaire',
    action: 'activitySearch',
    text: 'name',
  },
  {
    keys: ['gensee'],
    title: 'SGensee',
    kind: 'Gensee',
    opens: 'live',
    action: 'genseeSearch',
    text: 'subject',
  },
  {
    keys: ['knowledge'],
    title: 'SKnowledge',
    kind: 'Knowledge',
    opens: 'knowledge',
    action: 'knowledgeExpert',
    text: 'name',
    more: { orderType: 0, clientType: PHONE },
  },
  {
    keys: ['question', 'ask'],
    title: 'SQuestion',
    kind: 'Question',
    opens: 'question',
    action: 'questionSearch',
    text: 'name',
  },
  {
    keys: ['topic', 'ask'],
    title: 'STopic',
    kind: 'Topic',
    opens: 'topic',
    action: 'topicExpert',
    text: 'name',
  },
  {
    keys: ['expert', 'ask'],
    title: 'SExpert',
    kind: 'Expert',
    opens: 'expert',
    action: 'articleExpert',
    text: 'name',
  },
  {
    keys: ['class'],
    title: 'SClass',
    kind: 'Class',
    opens: 'class',
    action: 'classSearch',
    text: 'name',
  },
  {
    keys: ['match', 'competition'],
    title: 'SMatch',
    kind: 'Match',
    opens: 'match',
    action: 'matchSearch',
    text: 'name',
  },
]

/**
 * A scope can match several groups: ask gives question, topic and expert, in that order. An
 * unknown scope gives an empty list, and all returns the shared array itself, which mustn't be
 * changed.
 */
export const groupsOf = (scope: string): Group[] =>
  scope === 'all' ? groups : groups.filter(({ keys }) => keys.includes(scope))
