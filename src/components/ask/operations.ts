/*
 * Carries out what is done to a post or discussion and tells the member how it went. Every deed
 * but praise is a description handed to `run`, which asks, sends the request, edits the store's
 * lists and shows a message, in that order. Store edits name their item by `keyOf`. Follows and
 * praises also write the id from the answer back, since the next call reads `attention.id` or
 * `praise.id` to choose between giving and taking back.
 */
import { messageBox, toast, toastFailure } from '@/commons/screen/feedback'
import { rootVm } from '@/commons/session/setVm'
import { texts } from '@/i18n'
import type { FeedItem } from '@/store/ask/records'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import { oneAtATime } from '../form/overtaking'
import { discussionOf, isDiscussion, isReply, keyOf } from './itemKind'

type Words = typeof texts.askStrings
/**
 * Keeps just the keys whose text is a plain string, so the compiler refuses a `done` or `failed`
 * that names any other kind of entry.
 */
type Word = { [Key in keyof Words]: Words[Key] extends string ? Key : never }[keyof Words]

interface Operation {
  /** Asked before; nothing for what can be taken back. */
  question?: string
  request: () => Promise<unknown>
  /** Follows in every list that holds the item. */
  edit: () => Promise<void>
  done: Word
  failed: Word
}

/**
 * The key joins type and id, such as "4 7", so different deeds on one item share it, while a post
 * with the same id has another. The question is asked inside the guarded function, so waiting for
 * its answer is part of the deed. `edit` starts only after `request` has resolved: a refused
 * request leaves the lists as they were.
 */
async function run(item: FeedItem, operation: Operation): Promise<boolean> {
  const isDone = await oneAtATime(`${item.businessType} ${item.id}`, async () => {
    try {
      if (operation.question && !(await isWanted(operation.question))) return false
      await operation.request()
      await operation.edit()
      void toast(texts.askStrings[operation.done])
      return true
    } catch (failure) {
      await toastFailure(failure, texts.askStrings[operation.failed])
      return false
    }
  })
  // `oneAtATime` may come back without a result, which counts as not done.
  return isDone ?? false
}

/**
 * Anything but 'confirm' counts as a no, and then `run` sends no request and shows no message.
 */
const isWanted = async (message: string) => {
  const { askTipsTitle: title, askCancel: cancel } = texts.askStrings
  return (await messageBox({ title, message, cancel })) === 'confirm'
}

/**
 * Taking out the row is not enough where others count it: for a reply the discussion above is
 * told, for other items with a `discuss` the question above. Without `discuss`, or without an id
 * for what is above, only the row goes.
 */
async function removeRow(item: FeedItem): Promise<void> {
  await store.dispatch('setAskStatus', { edit: 'delete', item: keyOf(item) })
  if (!item.discuss) return
  const isDiscuss = isReply(item)
  const id = isDiscuss ? discussionOf(item) : item.question?.id
  if (!id) return
  const above = { id, isDiscuss }
  await store.dispatch('setAskReplyStatus', { edit: 'changeReplyNumber', item: above })
}

async function givePraise(item: FeedItem): Promise<void> {
  const praise = { objectId: item.id, objectType: item.businessType }
  const { id = null } = await store.dispatch('setPraise', praise)
  const userId = rootVm.global.currentUser?.id ?? ''
  await store.dispatch('setAskStatus', { edit: 'zan', item: keyOf(item), id, userId })
}

async function unpraise(item: FeedItem, id: Id): Promise<void> {
  await store.dispatch('deletePraise', { id })
  await store.dispatch('setAskStatus', { edit: 'deleteZan', item: keyOf(item) })
}

/** What members and managers do to a post or a discussion. Each resolves with whether it was done. */
export const operations = {
  follow(item: FeedItem): Promise<boolean> {
    const id = item.attention?.id
    if (id) {
      return run(item, {
        request: () => store.dispatch('addOrDeleteFollow', { type: 'delete', id }),
        edit: () => store.dispatch('setAskStatus', { edit: 'deleteFollow', item: keyOf(item) }),
        done: 'askCancelfollowSuccess',
        failed: 'askCancelfollowError',
      })
    }
    // `request` leaves its answer here for `edit`, which `run` calls afterwards. Its id is what a
    // later call sends to end the follow; null is stored if none came.
    let mark: { id?: string | number | null } = {}
    const follow = { businessId: item.id, businessType: item.businessType }
    return run(item, {
      request: async () =>
        (mark = await store.dispatch('addOrDeleteFollow', { type: 'add', ...follow })),
      edit: () =>
        store.dispatch('setAskStatus', {
          edit: 'addFollow',
          item: keyOf(item),
          id: mark.id ?? null,
        }),
      done: 'askFollowSuccess',
      failed: 'askFollowError',
    })
  },

  /** Says nothing: the icon does. */
  async praise(item: FeedItem): Promise<void> {
    // Read before anything is sent, so the failure text fits what was tried even if the item has
    // changed meanwhile.
    const given = item.praise?.id
    const { askCancelPraiseError, askPraiseError } = texts.askStrings
    // The key starts with "praise", so it is not shared with the deeds that go through `run` for
    // the same item.
    await oneAtATime(`praise ${item.businessType} ${item.id}`, () =>
      given ? unpraise(item, given) : givePraise(item),
    ).catch((failure) => toastFailure(failure, given ? askCancelPraiseError : askPraiseError))
  },

  close: (item: FeedItem): Promise<boolean> =>
    run(item, {
      question: texts.askStrings.askCloseTips,
      request: () => store.dispatch('askCloseSomeOneMessageDatas', { id: item.id }),
      edit: () => store.dispatch('setAskStatus', { edit: 'close', item: keyOf(item) }),
      done: 'askCloseSuccess',
      failed: 'askCloseError',
    }),

  // The default question is looked up at each call, so it comes from the texts that are current
  // then.
  activate: (item: FeedItem, question = texts.askStrings.askActivationTips): Promise<boolean> =>
    run(item, {
      question,
      request: () => store.dispatch('askActionSomeOneMessageDatas', { id: item.id }),
      edit: () => store.dispatch('setAskStatus', { edit: 'active', item: keyOf(item) }),
      done: 'askActivationSuccess',
      failed: 'askActivationError',
    }),

  remove: (item: FeedItem, question = texts.askStrings.askTipsText): Promise<boolean> =>
    run(item, {
      question,
      request: () =>
        isDiscussion(item)
          ? store.dispatch('deleteSomeOneMessageDiscuss', { id: item.id })
          : store.dispatch('deleteSomeOneMessageQuestion', { id: item.id }),
      edit: () => removeRow(item),
      done: 'askDeletedeSuccess',
      failed: 'askDeletedeError',
    }),

  essence(item: FeedItem, isOn: boolean): Promise<boolean> {
    const what = { type: isDiscussion(item) ? 'reply' : 'self', id: item.id } as const
    // Only taking the mark away is asked about; setting it goes straight to the request.
    return run(item, {
      ...(!isOn && { question: texts.askStrings.unmarking }),
      request: () =>
        isOn
          ? store.dispatch('addBoutiqueQuesetionSelfOrReply', what)
          : store.dispatch('deleteBoutiqueQuesetionSelfOrReply', what),
      edit: () =>
        store.dispatch('setAskStatus', {
          edit: isOn ? 'addEssence' : 'deleteEssence',
          item: keyOf(item),
        }),
      done: 'askEditSuccess',
      failed: 'askError',
    })
  },

  /** Of a discussion. Its list comes in another order then. */
  pin: (item: FeedItem, isOn: boolean): Promise<boolean> =>
    run(item, {
      ...(!isOn && { question: texts.askStrings.unpinning }),
      request: () => store.dispatch('topReply', { type: isOn ? 'top' : 'untop', id: item.id }),
      // `run` needs an edit, but a pin changes nothing in the store's lists here.
      edit: async () => {},
      done: isOn ? 'askIndexFirstTips6' : 'askIndexFirstTips4',
      failed: isOn ? 'askIndexFirstTips7' : 'askIndexFirstTips5',
    }),
}
