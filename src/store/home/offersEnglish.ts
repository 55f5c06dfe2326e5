/** Of the rule `SETTING_LANGUAGE`: an organisation may offer its members Chinese alone. */
export function offersEnglish({ value }: { value: string }): boolean {
  const { languageGroup } = JSON.parse(value) as { languageGroup?: number | string }
  return ![0, 1].includes(Number(languageGroup))
}
