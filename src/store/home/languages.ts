import type { Language } from '@/i18n'
import { parsedJson } from '@/platform/json'

/** Of the rule `SETTING_LANGUAGE`, which names Chinese 1 and English 2: what an organisation's members may read. */
export function languagesOf({ value }: { value?: string | null }): Language[] {
  const rule = parsedJson<{ languageGroup?: number | string }>(value ?? '')
  if (!rule) return []
  const group = Number(rule.languageGroup)
  if (group === 2) return ['en']
  return group === 0 || group === 1 ? ['zh'] : ['zh', 'en']
}
