import { openObject, businessKinds } from '@/commons/links/objectKinds'
import { objectOfKind } from '@/commons/links/objectLinks'
import { rootVm } from '@/commons/session/setVm'
import { type FeedItem, type Post, kinds } from '@/store/ask/records'
import { discussionOf, isDiscussion } from './itemKind'

/**
 * A post with its discussions, or a discussion with its replies: also where the row is one of these.
 * `atDiscussions`: the post opens where they begin.
 */
export function openPost(item: FeedItem, atDiscussions = false): void {
  const [name, id] = isDiscussion(item) ? ['dDetails', discussionOf(item)] : ['qDetails', item.id]
  const params = { id, type: item.businessType }
  void rootVm.$router.push({ name, params, state: { atDiscussions } })
}

/** Whether the post in front was just opened for them. A step back finds it where it was left, so this is told once. */
export function isForDiscussions(): boolean {
  const { state } = window.history
  if (!state?.atDiscussions) return false
  window.history.replaceState({ ...state, atDiscussions: false }, '')
  return true
}

/** The course, document and so on that a share is about. */
export function openShared({ shareType, shareObjectId }: Post): void {
  if (!shareObjectId) return
  const kind = businessKinds[String(shareType)]
  const open = objectOfKind(String(shareType), String(shareObjectId))
  if (open) void open()
  else if (kind) void openObject(kind, String(shareObjectId))
}

/** Writes on at something of the member's own. */
export function editPost({ id, businessType }: FeedItem): void {
  const { $router } = rootVm
  if (businessType === kinds.share) {
    void $router.push({ name: 'share', params: { handleFlag: 'edit', id, type: businessType } })
    return
  }
  const typeFlag = { 1: 'question', 2: 'article', 4: 'discuss' }[businessType] ?? 'question'
  void $router.push({
    name: 'writeArticl',
    params: { handleFlag: 'edit', typeFlag },
    query: { id },
  })
}
