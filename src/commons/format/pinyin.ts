// The table weighs some 20 KB: import this module where a screen needs it, not at start-up.
import { pinyinTable } from './pinyinTable'

const syllables = new Map<string, string>()
for (const [, syllable = '', characters = ''] of pinyinTable.matchAll(/([a-z]+)([^a-z\s]+)/g)) {
  for (const character of characters) syllables.set(character, syllable)
}

/** The text in toneless pinyin, each syllable capitalised; what can't be written so is dropped. */
export function convertPinyin(text: string): string {
  return text
    .split('')
    .map((unit) => (/[A-Za-z0-9 -]/.test(unit) ? unit : arraySearch(unit) || ''))
    .join('')
    .replace(/[ -]+/g, '-')
}

export function arraySearch(character: string): string | false {
  return ucfirst(syllables.get(character) ?? '') ?? false
}

export function ucfirst(text: string): string | undefined {
  return text ? text.charAt(0).toUpperCase() + text.slice(1) : undefined
}
