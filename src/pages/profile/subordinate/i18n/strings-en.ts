/*
 * English wording for the subordinates' screens, held to the Chinese keys by its type.
 */
import type zh from './strings-zh'

const en: typeof zh = {
  mySubordinate: {
    pageTitle: 'My subordinates',
    detailPageTitle: 'Subordinates profile',
    searchInputText: 'Please enter name or department',
  },
}

export default en
