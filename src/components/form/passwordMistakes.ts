import validators from './validators'
import { texts } from '@/i18n'

/** What `firstMistake` checks of a new password and, where the form has one, its repetition. */
export function passwordMistakes(pword: string, repeated = pword): [boolean, string][] {
  const { sysStrings } = texts
  const { password } = validators
  return [
    [!pword, sysStrings.signupPWordReui],
    [!password.fn(pword), sysStrings.signupPword + password.message],
    [!repeated, sysStrings.signupPWordAgainReui],
    [pword !== repeated, sysStrings.signupPwordYet],
  ]
}
