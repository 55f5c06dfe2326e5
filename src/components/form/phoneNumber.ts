/** Contacts have numbers in groups, and with the country before them. A code or an amount may begin with 0086, too. */
export const withoutCountry = (text: string): string =>
  text.replaceAll(/[\s()-]/g, '').replace(/^(\+86|0086(?=1\d{10}$))/, '')
