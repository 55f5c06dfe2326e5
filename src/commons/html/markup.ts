/** Reads and rewrites server HTML as text, before any of it becomes part of the page. */

/** No pattern here looks past the next "<": from each of many open tags it would search the whole text. */
const IMAGE = /<img\b(?:[^<>"']|"[^"<]*"|'[^'<]*')*>/gi
const QUOTED_SOURCE = /\ssrc\s*=\s*(?:"([^"]*)"|'([^']*)')/i

export const escapeAttribute = (value: string): string =>
  value.replace(/"/g, '&quot;').replace(/</g, '&lt;').replace(/>/g, '&gt;')

/** Leaves of each image its source, completed by `complete`. */
export function bareImages(html: string, complete: (source: string) => string): string {
  return html.replace(IMAGE, (tag) => {
    const [, double, single] = QUOTED_SOURCE.exec(tag) ?? []
    const source = double ?? single
    return source === undefined ? tag : `<img src="${escapeAttribute(complete(source))}" alt="">`
  })
}

export function filterImgInfo(html: string): { firstImg: string; imgNum: number } {
  const [, source = ''] = /<img src="(http[^"\s]*)/.exec(html) ?? []
  return { firstImg: source.replaceAll('&amp;', '&'), imgNum: html.split('<img').length - 1 }
}

export function filterVideoInfo(html: string): { videoUrl: string; videoNum: number } {
  const [, source = ''] = /<iframe\b[^<>]*?\ssrc\s*=\s*["']([^"']*)/i.exec(html) ?? []
  return {
    videoUrl: source.replaceAll('&amp;', '&'),
    videoNum: html.match(/<iframe\b/gi)?.length ?? 0,
  }
}
