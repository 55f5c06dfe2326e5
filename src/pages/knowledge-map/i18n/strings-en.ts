/*
 * English section names; the type demands the same keys as in Chinese.
 */
import type zh from './strings-zh'

const en: typeof zh = {
  sectionType: { 0: 'Course', 2: 'Topic' },
}

export default en
