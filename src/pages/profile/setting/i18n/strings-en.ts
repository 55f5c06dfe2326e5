/*
 * English wording of the settings, typed after the Chinese one so that a missing key fails to
 * compile.
 */
import type zh from './strings-zh'

const en: typeof zh = { setting: { submitBtn: 'Confirm' } }

export default en
