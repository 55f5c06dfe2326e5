/** Contacts have numbers in groups, and with the country before them. */
export const withoutCountry = (text: string): string =>
  text.replaceAll(/[\s()-]/g, '').replace(/^(\+|00)86/, '')
