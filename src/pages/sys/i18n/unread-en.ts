/*
 * Gives the English wording for the texts in `unread-zh`. The type-only import loads nothing at
 * run time, but makes the compiler demand exactly the keys of the Chinese table, so both have to
 * be changed together.
 */
import type zh from './unread-zh'

const en: typeof zh = {
  loginSwitchTo: 'Switch to ',
  loginLearningServiceHotline: 'Hotline',
  signupCaptcha: 'Code',
  signupCaptchaP: 'Expire at 2 minutes',
  signupConfirmPwordYet: 'Password and password are different',
  signupAccount: 'Account',
  signupResFild: 'Failed to request the registration result',
  signupGetFild: 'Request failed',
  signupEmailRequi: 'Please enter email',
  // Password recovery
  getpassTitle: 'Retrieve password',
  getpassCongratulations: 'Congratulations!',
  getpassCongratulationsSucceed: 'Your password has been reset',
  getpassEmailP: 'Please enter email',
  getpassTips3: ' Please reset your password.',
  getpassPhoneNumberP: 'Please enter phone number',
}

export default en
