/*
 * Exports an empty object, so it adds no English strings.
 */
import type zh from './strings-zh'

const en: typeof zh = {}

export default en
