/*
 * Chinese words of the news pages, whose keys the English follow.
 */
import unread from './unread-zh'

export default {
  ...unread,
  title: '资讯',
  all: '全部',
}
