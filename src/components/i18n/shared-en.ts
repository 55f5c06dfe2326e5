/*
 * Gives the English wording for what several features share, from unsent text and repeated sending
 * to study and date picking. The import serves the type alone and is erased, so loading this table
 * doesn't load the Chinese one.
 */
import type zh from './shared-zh'

/**
 * To the type these are all plain strings, so it can't tell whether a placeholder is still there.
 * {0} has to stay where a value belongs: with 20 for it, `subscribeQuestion` reads 'Subscribe for
 * 20 points?'. In `picker` the year, month and day are the bare number, since English has no unit
 * to put behind them, whereas hours and minutes get 'h' and 'min'.
 */
const en: typeof zh = {
  storageFull: 'This phone’s storage is full. Your work cannot be kept here: please submit it soon',
  kept: {
    resumed: 'Your unsent text is back',
    discard: 'Discard',
    discardAsk: 'Discard your unsent text? What you handed in last takes its place for good.',
    changed: 'You submitted something different on another device. Choose which one to keep.',
    busy: 'The last submission is still under way. Please try again in a moment.',
    mine: 'Keep mine here',
    theirs: 'Use the submitted one',
  },
  maybeSent: {
    message:
      'We got no reply when you last sent this. It may have arrived and be waiting for approval. Send it again?',
    confirm: 'Send again',
    cancel: 'Not now',
  },
  colon: ': ',
  onAir: 'Live',
  unnamed: 'Untitled',
  rowActions: 'More actions',
  keptBack:
    'A security check on the network blocked this text. If it contains code or symbols, please word it differently',
  notArrived: 'This hasn’t gone through yet. Please tap again.',
  outcomeUnknown:
    'We can’t tell yet whether this went through. Tap again in a moment: we’ll check first',
  priceChanged: 'The price is now {0} points. Continue?',
  subscribeQuestion: 'Subscribe for {0} points?',
  busyWaits: 'Very busy right now. Trying again…',
  busyNow: 'Very busy right now. Please try again in a moment',
  earlierArrived: 'Your earlier one went through. Tap again to send the new one as well',
  catalogue: 'Contents',
  openSite: 'Open site',
  study: {
    uncounted: 'Some of your study time couldn’t be counted. Please ask your administrator',
    elsewhere: 'You are studying on another device',
    goOnHere: '(Choose a section below to continue here)',
    openBook: 'Read',
    bookElsewhere: 'Read it in the app or in a browser.',
    start: 'Start',
    goOn: 'Continue',
    again: 'Start again',
    next: 'Next',
    replay: 'Replay',
    collect: 'Add to favourites',
    cancelCollect: 'Remove from favourites',
  },
  unfold: 'Show more',
  fold: 'Show less',
  editor: {
    bold: 'Bold',
    italic: 'Italic',
    underline: 'Underline',
    bulletList: 'Bullets',
    orderedList: 'Numbering',
    undo: 'Undo',
    redo: 'Redo',
  },
  picker: { year: '{0}', month: '{0}', day: '{0}', hour: '{0} h', minute: '{0} min' },
}
export default en
