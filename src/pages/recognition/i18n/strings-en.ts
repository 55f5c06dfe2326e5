/*
 * English texts for the face ID screens: checking the platform name, collecting, resetting or
 * removing a face, and logging in with it. The type comes from the Chinese table, so a key added
 * there and not here fails the type check. `networkAnomaly` is also what `explain` shows when a
 * request got no answer.
 */
import unread from './unread-en'
import type zh from './strings-zh'

/**
 * The limit of 3 tries is written out in `messageTwo` and `inputNUmberTitle`, so another limit
 * means rewording both, in both languages. `unread` is spread first, so a key written below wins
 * over one of the same name there.
 */
const en: typeof zh = {
  ...unread,
  headTitle: 'Before registering face ID, please enter the learning platform name for verification',
  CompanyDialog: {
    title: 'Tips',
    messageOne: 'Sorry,',
    messageTwo: 'you have entered 3 times,',
    messageThree: 'please use another method to log in!',
    nofindCompany: 'The company was not found, please make sure it is entered correctly!',
    inputNUmberTitle: 'Enter up to 3 times!',
    confirmText: 'Determine',
  },
  deleteRecognitionFace: 'Are you sure to delete face ID',
  emptyCompany: 'Please enter the learning platform name',
  emptyCompanyTitle: 'Please enter the learning platform name',
  faceCollected: 'Face ID has been collected',
  startFace: 'Start collecting face ID',
  faceidDescribe:
    'After capturing, you can use the face ID to quickly log in. If you need to modify, you can reset or delete after the collection is completed.',
  resetFaceItem: 'Reset Face ID',
  deleteFaceItem: 'Remove Face ID',
  notExistface: 'Face ID no longer exists',
  networkAnomaly: 'Network exception, please try again later',
  validateDialog: {
    title: 'Safety verification',
    message: 'For security, please enter the login password first',
    pleaseValida: 'Please enter your password',
    inputError: 'Login password entered incorrectly',
  },
  addFaceSuccess: 'Successful acquisition',
  updateFaceSuccess: 'Successfully modified',
  deleteFaceSuccess: 'Successfully deleted',
  collectionLogin: 'Tap face recognition',
  checkoutLogin: 'Switch login method',
  noFaceTwo: 'Face ID not found, please choose another login method',
  noFace: 'Face ID not found, please try again later',
}

export default en
