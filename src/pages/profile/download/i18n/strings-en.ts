/*
 * Holds the English texts of the download pages in one flat object. The profile's English strings
 * spread it among those of the other features, so a key that a feature spread later also has would
 * be replaced there.
 */
import type zh from './strings-zh'

const en: typeof zh = {
  dlTitle: 'My downloads',
  dlEdit: 'Edit',
  dlExit: 'Cancel',
  dlLoading: 'Downloading',
  dlLoaded: 'Downloaded',
  dlChooseAll: 'Select all',
  dlChooseNothing: 'Select none',
  dlDelete: 'Delete',
  dlCached: 'Already cached',
  dlSurplus: 'left',
  dlUseful: 'used',
  dlAllPaused: 'Pause',
  dlTask: 'Download',
  dlFinished: 'complete',
  dlFailed: 'failed, please try again',
  dlwaiting: 'Waiting',
  dlNext: 'Next in turn',
  dlBadFile: 'The file is damaged',
  dlOpenEpubFailed: 'The e-book could not be opened',
  dlAgain: 'Download again',
  dlPause: 'Pause',
  dlResume: 'Resume',
  dlDeleteAlso:
    'Other sections of the chosen courses, downloaded or under way, will be deleted too. Delete them?',
  offlineAudio: 'Music player',
  offlineLearning: 'Offline study',
}

export default en
