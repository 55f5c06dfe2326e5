/** No screen uses it; the platform knows its name. */

/** What a list of so many entries shows below its first page. */
export const checkoutLength = (total: number) => (pageSize: number) => ({
  statusLoad: total === 0 ? 'notDatas' : 'loading',
  loadMoreNot: total <= pageSize,
})
