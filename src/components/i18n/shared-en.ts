import type zh from './shared-zh'

const en: typeof zh = {
  storageFull: 'This phone’s storage is full. Your work cannot be kept here: please submit it soon',
  onAir: 'Live',
  catalogue: 'Contents',
  study: {
    elsewhere: 'You are studying on another device',
    goOnHere: '(Choose a section below to continue here)',
    openBook: 'Open the e-book',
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
  picker: { year: '{0}', month: '{0}', day: '{0}', hour: '{0} h', minute: '{0} min' },
}
export default en
