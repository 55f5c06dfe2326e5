/*
 * Keeps uploaded files in memory and hands them out again, together with knowledge files, company
 * media and pictures drawn on request. Uploads pass the type and size checks first and end in
 * store, which fills the map in the shared state and answers with the file's record. Reading goes
 * by id, for the bytes or for the record, and looks among the uploads before the built-in files,
 * so an upload wins where ids are equal.
 */
import { createHash } from 'node:crypto'
import { type Ask, type Route, Reply, member, open } from './kernel/kernel'
import { inPdf, knowledgeFile } from './knowledge/files'
import { mediaFile } from './company/media'
import { pictures } from './company/pictures'
import { Refusal } from './kernel/kernel'
import { refusal } from './kernel/refusals'

export interface StoredFile {
  id: string
  name: string
  type: string
  content: Buffer
  memberId: string
}

export interface FilesState {
  uploads: Map<string, StoredFile>
}

export const createState = (): FilesState => ({ uploads: new Map() })

/**
 * A name without a dot is taken whole: "README" gives "readme".
 */
const fileType = (name: string) => name.split('.').pop()!.toLowerCase()

/** The record by which the platform names a stored file. */
const record = ({ id, name, type, content }: StoredFile) => ({
  id,
  path: `files/${id}`,
  filename: name,
  extention: fileType(name),
  contentType: type,
  size: content.length,
})

/**
 * The id counts on from the size of the map, so the first "Plan.PDF" becomes upload-1.pdf. Ids
 * stay unique only as long as nothing is taken out of the map.
 */
function store({ state, member: owner }: Ask, name: string, type: string, content: Buffer) {
  const { uploads } = state.files
  const id = `upload-${uploads.size + 1}.${fileType(name)}`
  const file = { id, name, type, content, memberId: owner?.id ?? '' }
  uploads.set(id, file)
  return record(file)
}

const isPicture = (type: string) => /^image\/(png|jpe?g|gif|webp|bmp|heic)$/.test(type)

/** A browser would run the scripts in it as this site. */
const isPage = (type: string) => /html|svg|javascript|[/+](?:xml|xsl|xslt)\b/.test(type)

/**
 * Takes the first file of the request and ignores the rest. The checks run before the content is
 * read into memory.
 */
async function upload(ask: Ask) {
  const [file] = ask.files
  if (!file) throw refusal('fieldMissing')
  if (isPicture(file.type) && file.size > 5 * 1024 * 1024) throw refusal('pictureTooLarge')
  if (isPage(file.type)) throw refusal('fileRefused')
  return store(ask, file.name, file.type, Buffer.from(await file.arrayBuffer()))
}

/**
 * Finds the picture by its value, under whatever field name it was sent.
 */
function uploadBase64(ask: Ask) {
  const text = Object.values(ask.body).find((value) => value.startsWith('data:'))
  // Without a matching field the pattern fails and both parts are undefined, which the next line
  // refuses.
  const [, type, data] = /^data:([^;,]+);base64,(.+)$/s.exec(text ?? '') ?? []
  if (!type || !data || !isPicture(type)) throw refusal('fileRefused')
  // Cutting six characters drops "image/", so image/png is stored as photo.png.
  return store(ask, `photo.${type.slice(6)}`, type, Buffer.from(data, 'base64'))
}

/** Takes an id as well as the path that records carry. */
function send(ask: Ask, name = '') {
  // "/files/upload-1.pdf", "files/upload-1.pdf" and "upload-1.pdf" all lead to the same file.
  const id = name.replace(/^\/?files\//, '')
  const draw = pictures.get(id)
  if (draw)
    return new Reply('image/svg+xml', Buffer.from(draw()), { 'cache-control': 'max-age=3600' })
  const written = ask.state.files.uploads.get(id)
  const file = written ?? knowledgeFile(id) ?? mediaFile(id)
  if (!file) throw new Refusal(404, `no file "${id}"`, 404)
  // The tag is a hash of the content, so it changes when the bytes do.
  const etag = `"${createHash('sha1').update(file.content).digest('hex')}"`
  // Whatever got past the check at its upload runs nothing.
  const policy = written && {
    'content-security-policy': 'sandbox',
    'x-content-type-options': 'nosniff',
  }
  return new Reply(file.type, file.content, { etag, ...policy })
}

/**
 * Gives undefined for an unknown id. The search by several ids drops such an id, while the course
 * route turns it into a 404.
 */
const findFile = ({ state }: Ask, id: string) => {
  const file = state.files.uploads.get(id) ?? knowledgeFile(id) ?? mediaFile(id)
  return file && record(file)
}

export const routes: Route[] = [
  open('GET', '/files/:id', (ask) => send(ask, ask.params.id)),
  open('GET', '/api/v1/human/file/download', (ask) => send(ask, ask.query.id)),
  open('GET', '/api/v1/human/file/preview/:id', (ask) => send(ask, inPdf(ask.params.id!))),
  member('POST', '/api/v1/human/file/upload', upload),
  member('POST', '/api/v1/system/file/upload', upload),
  member('POST', '/api/v1/human/file/upload-normal-file', upload),
  member('POST', '/api/v1/human/file/upload-base64', (ask) =>
    ask.files.length ? upload(ask) : uploadBase64(ask),
  ),
  member('POST', '/api/v1/human/file/find-by-ids', (ask) =>
    (ask.body.ids ?? '').split(',').flatMap((id) => findFile(ask, id) ?? []),
  ),
  member('GET', '/api/v1/course-study/file/safe/:id', (ask) => {
    const file = findFile(ask, ask.params.id!)
    if (!file) throw new Refusal(404, 'no such file', 404)
    return file
  }),
]
