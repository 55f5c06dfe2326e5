/*
 * English texts of the live rooms, in the shape of the Chinese ones. The type import vanishes when
 * compiled, so the Chinese texts aren't loaded through it. `{0}` and `{1}` are places to be filled
 * in.
 */
import type zh from './live-zh'

/**
 * Shared by both sets of notices below; `app` replaces just the one about muting everyone.
 */
const notices = {
  notTalk: 'You have been muted',
  openTalk: 'You may chat again',
  allNotTalk: 'Everyone has been muted',
  allOpenTalk: 'Everyone may chat again',
  otherNotTalk: '{0} has been muted',
  otherOpenTalk: '{0} may chat again',
}

/**
 * Typed by the Chinese texts, so a key missing here fails type checking. The keys under `causes`
 * stay Chinese, being the reasons as the messaging service gives them.
 */
const en: typeof zh = {
  enter: 'Join live',
  notReady: {
    title: 'Please note',
    creating: 'The live session is being set up',
    failed: "The live session couldn't be set up",
    confirm: 'OK',
  },
  unreleased: 'Unreleased',
  notBegun: 'Not started',
  awaited: 'About to begin, please wait',
  revoked: 'Withdrawn',
  pausing: 'The live session goes on soon',
  noStartHere: "You can't start a live session from here",
  noPicture: 'No picture at the moment',
  reopen: 'Open it again',
  noVideo: 'Sound only at the moment',
  collect: 'Add to favourites',
  records: 'Attempts',
  points: ' points',
  notices: {
    app: { ...notices, allNotTalk: 'Everyone but the lecturer has been muted' },
    web: notices,
  },
  muted: 'Muted',
  comment: 'Share your thoughts',
  chatOff: "The chat isn't available",
  notSent: 'Not sent, please try again',
  causes: {
    超时: 'Sending took too long, please try again',
    在黑名单中: "You have been muted and can't chat",
    不在聊天室中: 'The chat is reconnecting, please try again',
  },
  offline: 'No network. Your text is kept, send it later',
  board: {
    full: 'Full screen',
    window: 'Leave full screen',
    empty: 'The lecturer has nothing on show yet',
    page: 'Page {0} of {1}',
  },
}

export default en
