/** What the home page and the messages over it say. It travels with the start-up script. */
export default {
  componentsResult: 'Confirm',
  componentsMask: 'Loading…',
  componentsListScrollTips1: 'Release to reload',
  componentsListScrollTips2: 'Roll down refresh',
  componentsListScrollTips3: 'Loading…',
  componentsListScrollTips4: 'The end',
  componentsStatusComponentsLoadError: 'Load failed',
  componentsStatusComponentsLoadAgain: 'Reload',
  componentsStatusComponentsLoading: 'Loading…',
  componentsStatusComponentsNoContent: 'No content',
  componentsStatusComponentsNoWifi: 'No connection available, please check your mobile network',
  search: 'Search',
  backToTop: 'Back to top',
  notBuilt: "This feature isn't available yet",
  componentsCancel: 'Cancel',
  refresh: 'Refresh',
  showPassword: 'Show password',
  /** What stands as a picture before a figure. */
  counts: {
    views: 'Views',
    downloads: 'Downloads',
    praises: 'Likes',
    members: 'Members',
    follows: 'Followers',
    score: 'Rating',
  },
}
