import { settings } from '@/commons/session/settings'

/** Addresses of the Q&A community, built anew at each call. */
export function askAPI() {
  const { urlRoot } = settings().global
  const at = (path: string) => urlRoot + path

  return {
    callMy: at('message-cloud/message-at-me'),
    topicSquareAttentionUrl: at('ask-bar/attention'),
    topicSquareCancelAttentionUrl: at('ask-bar/attention'),
  }
}
