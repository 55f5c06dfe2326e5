/*
 * Holds the mutations of the community's state. Most of them put a value into one field through
 * `set`; the rest append pages, edit the tags of a draft or keep copies of an expert in step.
 * Several change rows in place, so whoever holds the same object sees the change too.
 */
import { type Id, type Page, listOf, newRows, sameId } from '../records'
import { sets } from '../sets'
import { type Expert, type FeedRow, type Topic, type TopicCard } from './records'
import { type AskListName, type AskState, firstTab } from './state'
import { unreadMutations } from './unreadState'

const set = sets<AskState>()

/** A first page takes the place of a list, a later one follows it. */
const appends =
  (
    field:
      | 'askMessageDatasAll'
      | 'askMessageDatasMe'
      | 'askMessageDatasAllQuestion'
      | 'askMessageDatasElse',
  ) =>
  (state: AskState, { datas, start }: { datas: FeedRow[]; start: number }): void => {
    // The array of a first page becomes the list itself, and later pages are pushed onto it. An
    // empty first page therefore empties the list.
    if (start) state[field].push(...datas)
    else state[field] = datas
  }

type Identified = { id: Id }
/**
 * Gives a new array and leaves the old one as it was; an id that isn't in it removes nothing.
 */
const without = <T extends Identified>(list: T[], { id }: Identified) =>
  list.filter((one) => !sameId(one.id, id))

export const mutations = {
  ...unreadMutations,
  SET_ASK_TABLE_SELECT: set('askTableSelect'),
  SET_USER_ASK_MESSAGE: set('askUserAskMessage'),
  // A counter and not a flag, so that two changes in a row both give a new value.
  ADD_MY_ASK_UPDATE: (state: AskState) => void state.myAskUpdate++,
  /** The list of the screen that came to the front. */
  SHOW_ASK_LIST(state: AskState, { name, rows }: { name: AskListName; rows: unknown[] }) {
    // The cast is needed because the named lists hold different kinds of rows. Nothing checks the
    // pairing here, so the caller must hand over rows that fit `name`.
    state[name] = rows as never
  },

  SET_TOPIC_TYPE: set('selTopicType'),
  SET_HOT_ALL_TOPIC_DATAS: set('askHotTopicDatasAll'),
  SET_HOT_ELSE_TOPIC_DATAS: set('askHotTopicDatasElse'),
  SET_TOPICSQUARE_TYPE: set('topicSquareTypes'),
  SET_TOPICSQUARE_LIST: set('topicSquareList'),
  SET_SEL_DETAIL_ITEMS: set('selDetailItems'),
  SET_RELATE_QUESTION: set('relateQuestions'),
  SET_ARTICLE_TAGS: set('articleTags'),
  SET_ARTICLE_TAG_TYPES: set('articleTagTypes'),
  SET_ARTICLE_TAG_LIST: set('articleTagList'),
  SET_ARTICLE_TAG_TYPES_SEL: set('articleTagTypeSel'),
  SET_EXPERT_MENU_SELECTED: set('expertMenuSelected'),
  ASK_SET_EXPERT_LIST: set('expertList'),
  SET_MYEXPERT_LIST: set('myexpertList'),
  SET_MY_EXPERT_LIST: set('myexpertList'),
  SET_MY_EXPERT_LIST_MORE: set('myexpertListMore'),
  SET_DETAILS_LIST: set('expertDetailsList'),
  SET_EXPERT_TAG: set('selectTags'),
  SET_TOPIC_MENU_SELECTED: set('topicMenuSelected'),

  SET_MESSAGE_ME_LIST_DATAS: appends('askMessageDatasMe'),
  SET_MESSAGE_ALL_LIST_DATAS: appends('askMessageDatasAll'),
  SET_MESSAGE_ALL_QUESTION_LIST_DATAS: appends('askMessageDatasAllQuestion'),
  SET_MESSAGE_ELSE_LIST_DATAS: appends('askMessageDatasElse'),
  /** Gives a card other topics, or takes it out where none are given. */
  CHANGE_TOPIC_CARD(state: AskState, { card, items }: { card: TopicCard; items?: Topic[] }) {
    // An empty array still counts as given and leaves a card without topics; only missing `items`
    // take it out. The card is found by identity, so it must be the very object in the list.
    if (items) card.items = items
    else state.askMessageDatasAll = state.askMessageDatasAll.filter((row) => row !== card)
  },
  ASK_SET_TOPIC_LIST(state: AskState, { start, datas }: { start: number; datas: Page<Topic> }) {
    // A first page is compared with nothing, so topics of the earlier list can't hold back its
    // rows.
    const known = start ? state.topicList : []
    state.topicList = [...known, ...newRows(known, listOf(datas))]
  },

  /** Another draft is written on, with tags of its own. */
  OPEN_TABEL_ITEMS(state: AskState, { draft, tags }: { draft: string; tags: Topic[] }) {
    state.tabelDraft = draft
    // Copied, because `SET_TABEL_ITEMS` pushes onto this list and would otherwise change the
    // caller's tags.
    state.tabelItems = [...tags]
  },
  CLEAR_TABEL_ITEMS: (state: AskState) => void (state.tabelItems = []),
  CLEAR_RELATE_QUESTIONS: (state: AskState) => void (state.relateQuestions = []),
  CLEAR_TOPIC_LIST: (state: AskState) => void (state.topicList = []),
  CLEAR_TOPIC_TYPE: (state: AskState) => void (state.selTopicType = firstTab()),

  SET_TABEL_ITEMS: (state: AskState, tag: Topic) => void state.tabelItems.push(tag),
  DELETE_TABEL_ITMES(state: AskState, tag: Identified) {
    state.tabelItems = without(state.tabelItems, tag)
  },
  ADD_EXPERT_TAG: (state: AskState, topic: Topic) => void state.selectTags.push(topic),
  DEL_EXPERT_TAG(state: AskState, topic: Identified) {
    state.selectTags = without(state.selectTags, topic)
  },
  ASK_CHANGE_EXPERT_LIST_FOLLOW(
    state: AskState,
    { index, value }: { index: number; value: Id },
  ): void {
    // The list may have become shorter since the index was taken; then nothing happens.
    const expert = state.expertList[index]
    if (expert) expert.attention = { ...expert.attention, id: value }
  },
  /** The same in all lists and on the expert's own page, with the number of followers. */
  SET_EXPERT_FOLLOW(state: AskState, { expert, id }: { expert: Expert; id: Id | null }) {
    state.myAskUpdate++
    // Reckoned before the loop overwrites `attention`. A first follow gives 1 - 0 = 1, an unfollow
    // 0 - 1 = -1, and a new id for an existing follow 1 - 1 = 0.
    const by = (id ? 1 : 0) - (expert.attention?.id ? 1 : 0)
    const listed = [state.expertList, state.myexpertList].map((list) =>
      list.find((one) => sameId(one.id, expert.id)),
    )
    // The set keeps an expert that is itself the listed object from being counted twice. A list
    // without the expert adds undefined, which is skipped.
    for (const one of new Set([expert, ...listed])) {
      if (!one) continue
      one.attention = { ...one.attention, id }
      // A missing number counts as 0, so a first follow makes it 1, and an unfollow never takes it
      // below 0.
      one.careNum = Math.max((one.careNum || 0) + by, 0)
    }
  },
}
