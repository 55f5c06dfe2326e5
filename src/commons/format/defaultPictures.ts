/**
 * Turns a kind of object into the absolute address of a packaged drawing, in two steps: `drawings`
 * gives the name of the drawing, `files` the address of its SVG. The files are listed when the app
 * is built and loaded eagerly, so a lookup needs no waiting. They stay files instead of data URLs,
 * which lets `onSite` in `covers.ts` swap the folder in front of them.
 */
const files = import.meta.glob<string>('../../assets/img/default/*.svg', {
  eager: true,
  import: 'default',
  query: '?url&no-inline',
})

/** What is drawn for an object that has no picture of its own: kind of object, then drawing. */
const drawings = new Map(
  Object.entries({
    course: 'course',
    courseOther: 'course',
    subject: 'subject',
    spceial: 'subject',
    news: 'news',
    match: 'trophy',
    trophy: 'trophy',
    job: 'job',
    research: 'research',
    activity: 'research',
    subResearch: 'research',
    assess: 'assess',
    url: 'link',
    person: 'user',
    user: 'user',
    userPC: 'user',
    class: 'class',
    topic: 'topic',
    banner: 'scenery',
    bigBanner: 'scenery',
    smallBanner: 'scenery',
    navigation: 'album',
    'knowledge-Default': 'album',
    gradeImg: 'medal',
    gensee: 'live',
    exam: 'exam',
    subExam: 'exam',
    knowledge: 'doc',
    'knowledge-Doc': 'doc',
    'knowledge-Mp4': 'video',
    'knowledge-Mp3': 'audio',
    'knowledge-Pdf': 'pdf',
    'knowledge-Xls': 'xls',
    'knowledge-Ppt': 'ppt',
    'knowledge-Epub': 'epub',
    'knowledge-Txt': 'txt',
    cover_epub: 'epub',
    cover_mp3: 'audio',
    cover_mp4: 'video',
    cover_wps: 'wps',
    cover_img: 'image',
    cover_pdf: 'pdf',
    cover_excel: 'xls',
    cover_txt: 'txt',
    cover_ppt: 'ppt',
    cover_word: 'doc',
    gameList: 'game',
    goods: 'album',
    face: 'user',
    voice: 'album',
    voice_mp4: 'video',
    voice_mp3: 'audio',
    voice_word: 'doc',
    voice_pdf: 'pdf',
    voice_excel: 'xls',
    voice_ppt: 'ppt',
    voice_epub: 'epub',
    voice_txt: 'txt',
    voice_zip: 'zip',
    default_watermark: 'album',
    cover_external: 'link',
  }),
)

/**
 * Every name in `drawings` needs an SVG of that name in the folder, as the `!` checks nothing at
 * run time. Resolving against the document's base makes the address absolute.
 */
const address = (drawing: string) =>
  new URL(files[`../../assets/img/default/${drawing}.svg`]!, document.baseURI).href

/** The packaged picture of a kind of object; an unknown kind is a mistake of the caller. */
export function defaultPicture(kind: string): string {
  // Kinds are case-sensitive: "knowledge-Pdf" is found, "knowledge-pdf" is not.
  const drawing = drawings.get(kind)
  // `getCoverUrl` catches this, logs the message and shows the neutral picture instead; a direct
  // caller has to catch it itself.
  if (!drawing) throw new Error(`[${kind}],the bussiness is not default coverImage`)
  return address(drawing)
}

/**
 * Looks up no kind, so it can serve as the fallback when `defaultPicture` throws.
 */
export const neutralPicture = (): string => address('album')
