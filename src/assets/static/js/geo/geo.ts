/*
 * Turns visitor counts by province and city into map points with their smallest and largest
 * totals. The text table is parsed once at import, and `getCityGeo` only reads the result.
 */
import { regions } from './regions'

export interface RegionVisitors {
  province?: string | null
  city?: string | null
  totalVisitors: number | string
}

export interface CityPoint {
  name: string
  /** Degrees east and north, and the visitors. */
  value: [longitude: string, latitude: string, totalVisitors: number | string]
}

interface City {
  name: string
  log: string
  lat: string
}

/**
 * One region per line, as `region:city longitude latitude,city longitude latitude`. Coordinates
 * stay text.
 */
const provinces = regions
  .trim()
  .split('\n')
  .map((line) => {
    // The assertion isn't checked at run time: a line without a colon would throw at `split`
    // during import.
    const [name, places] = line.split(':') as [string, string]
    const children = places.split(',').map((place): City => {
      const [city, log, lat] = place.split(' ') as [string, string, string]
      return { name: city, log, lat }
    })
    return { name, log: children[0]!.log, lat: children[0]!.lat, children }
  })

/** Where on the map visitors come from. Places that aren't known give no point. */
function getCityGeo(visitors: readonly RegionVisitors[]) {
  const seriesData = provinces.flatMap(({ name: province, children }) =>
    visitors
      .filter((one) => typeof one.province === 'string' && province.includes(one.province))
      .flatMap(({ city, totalVisitors }) =>
        children
          .filter(({ name }) => city && name.includes(city))
          .map(({ name, log, lat }): CityPoint => ({ name, value: [log, lat, totalVisitors] })),
      ),
  )
  // Totals may be numeric text, hence the unary plus. Totals of 30 and 4 give min 4 and max 30.
  const totals = seriesData.map(({ value }) => value[2]).toSorted((one, other) => +one - +other)
  return { seriesData, minMaxData: { min: totals[0] ?? 0, max: totals.at(-1) ?? 0 } }
}

export default { getCityGeo }
