/*
 * English side of the unread face ID texts, typed after the Chinese one.
 */
import type zh from './unread-zh'

const en: typeof zh = {
  noEnterCompany: 'Company does not exist',
  loginPasswordErr: 'Login password entered incorrectly',
}

export default en
