import { parsedJson } from '@/platform/json'

/** Of the rule `SETTING_LANGUAGE`: an organisation may offer its members Chinese alone, or say nothing. */
export function offersEnglish({ value }: { value?: string | null }): boolean | undefined {
  const rule = parsedJson<{ languageGroup?: number | string }>(value ?? '')
  return rule ? ![0, 1].includes(Number(rule.languageGroup)) : undefined
}
