import { decoded, webAddress } from '@/commons/addresses/addresses'
import { extensionOf } from '@/components/documents/fileKind'

export interface LinkedFile {
  name: string
  ending: string
  /** By which the back end previews it. */
  id: string
}

/** A browser runs them: they are framed as pages, whatever else a link calls them. */
const PAGES = /^(?:[xs]?html?|xht|mht(?:ml)?|svgz?|xml|xslt?|m?js)$/
/** A session's token may have points, too. */
const LONGEST = 5

/** The file that a link to the platform's store leads to; nothing for pages, and where no name tells its kind. */
export function linkedFile(address: string, words: string): LinkedFile | undefined {
  const { pathname, searchParams } = webAddress(address)!
  const last = decoded(pathname).split('/').pop()!
  const endings = [last, ...searchParams.values(), words]
    .map((name) => extensionOf(name) ?? '')
    .filter((ending) => ending && ending.length <= LONGEST)
  const [ending] = endings
  if (!ending || endings.some((one) => PAGES.test(one))) return undefined
  const name = words || last
  return {
    name: extensionOf(name) === ending ? name : `${name}.${ending}`,
    ending,
    id: searchParams.get('id') ?? last,
  }
}
