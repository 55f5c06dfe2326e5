/*
 * Runs `getCityGeo` on the real table of regions and checks the points and their range.
 */
import { describe, expect, it } from 'vitest'
import geo from './geo'

const pointsOf = (...visitors: [province: string, city: string, totalVisitors: number][]) =>
  geo.getCityGeo(
    visitors.map(([province, city, totalVisitors]) => ({ province, city, totalVisitors })),
  )

describe('getCityGeo', () => {
  it('places a city with its visitors', () => {
    expect(pointsOf(['北京', '平谷', 5])).toEqual({
      seriesData: [{ name: '平谷', value: ['117.1', '40.13', 5] }],
      minMaxData: { min: 5, max: 5 },
    })
  })

  // The visitors come with Guangdong first, yet Beijing leads, as it does in the table. Compared
  // as text, "30" would sort before "4" and turn the range round.
  it('goes by the order of the regions, and compares totals as numbers', () => {
    const { seriesData, minMaxData } = pointsOf(['广东省', '广州', 30], ['北京市', '北京', 4])
    expect(seriesData.map(({ name }) => name)).toEqual(['北京', '广州'])
    expect(minMaxData).toEqual({ min: 4, max: 30 })
  })

  // The table's name must contain the visitor's city, not the reverse, so the longer 济南市 finds
  // nothing.
  it.each([
    ['a city and the county around it', [['湖南省', '衡阳', 1]], 2],
    ['one name in two regions', [['江西省', '东乡', 1], ['甘肃省', '东乡', 1]], 2], // prettier-ignore
    ['a name with its suffix', [['山东省', '济南市', 1]], 0],
    ['no city', [['山东省', '', 1]], 0],
  ] as [string, [string, string, number][], number][])('%s', (_, visitors, count) => {
    const { seriesData } = pointsOf(...visitors)
    expect(seriesData).toHaveLength(count)
    // Equal names must still lie at different coordinates; a match in the wrong region would
    // repeat one.
    expect(new Set(seriesData.map(({ value }) => value.join())).size).toBe(count)
  })

  it('has no range without points', () => {
    expect(pointsOf().minMaxData).toEqual({ min: 0, max: 0 })
  })
})
