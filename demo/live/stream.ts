/*
 * Serves one short recording both as an endless live stream and as a film with an end. `parts`
 * cuts the file into pieces once, the two playlists name pieces by number, and the last route
 * delivers them. The live playlist keeps no state: it derives its numbers from the clock, so all
 * viewers see the same piece at the same time.
 */
import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { type Route, Refusal, Reply, open } from '../kernel/kernel'

const kept = (name: string) =>
  readFileSync(fileURLToPath(new URL(`../media/${name}`, import.meta.url)))

/** In seconds; `scripts/media.ts` cuts the recording so. */
const LENGTH = 2
/** What a player finds behind the present. */
const WINDOW = 5

/**
 * Filled on the first request and kept, so the files are read once and a changed recording needs a
 * restart.
 */
let cut: Buffer[] | undefined
function parts(): Buffer[] {
  if (cut) return cut
  const film = kept('live.mpegts')
  // Each match gives length and start: `BYTERANGE:1000@3000` stands for the bytes 3000 to 3999.
  const places = kept('live.m3u8')
    .toString()
    .matchAll(/BYTERANGE:(\d+)@(\d+)/g)
  cut = [...places].map(([, length, from]) =>
    film.subarray(Number(from), Number(from) + Number(length)),
  )
  return cut
}

/** Plays a short recording over and over, as if it were sent at this moment. */
function playlist() {
  const count = parts().length
  // Counts two-second steps since the epoch. At second 100 the present is 50, so the list runs
  // from 45 to 49.
  const present = Math.floor(Date.now() / 1000 / LENGTH)
  const first = present - WINDOW
  // The discontinuity sequence counts the joins that have left the window. With 10 pieces and
  // `first` at 45 it is 4. At 50 it is still 4, thanks to the `- 1`, because the join at 50 is
  // still listed.
  const lines = [
    '#EXTM3U',
    '#EXT-X-VERSION:3',
    `#EXT-X-TARGETDURATION:${LENGTH}`,
    `#EXT-X-MEDIA-SEQUENCE:${first}`,
    `#EXT-X-DISCONTINUITY-SEQUENCE:${Math.floor((first - 1) / count)}`,
  ]
  for (let part = first; part < present; part++) {
    // Here the film starts again and its timestamps jump back; the mark tells the player to expect
    // that.
    if (part % count === 0) lines.push('#EXT-X-DISCONTINUITY')
    lines.push(`#EXTINF:${LENGTH.toFixed(1)},`, `part/${part}`)
  }
  return listed(lines)
}

/** The same from its beginning to its end. */
function recording() {
  const lines = ['#EXTM3U', '#EXT-X-VERSION:3', `#EXT-X-TARGETDURATION:${LENGTH}`]
  for (const part of parts().keys()) lines.push(`#EXTINF:${LENGTH.toFixed(1)},`, `part/${part}`)
  return listed([...lines, '#EXT-X-ENDLIST'])
}

/**
 * Nothing may be cached, since the live list changes every two seconds and an old one would stall
 * the player.
 */
const listed = (lines: string[]) =>
  new Reply('application/vnd.apple.mpegurl', `${lines.join('\n')}\n`, {
    'cache-control': 'no-store',
  })

export const streamRoutes: Route[] = [
  open('GET', '/live/stream.m3u8', playlist),
  open('GET', '/live/recording.m3u8', recording),
  open('GET', '/live/part/:part', ({ params }) => {
    // The numbers of the live list grow without end, so the remainder finds the piece: 45 of 10 is
    // piece 5. Text that isn't a number gives NaN, finds nothing and ends in the 404.
    const part = parts()[Number(params.part) % parts().length]
    if (!part) throw new Refusal(404, 'no such part', 404)
    return new Reply('video/mp2t', part)
  }),
]
