/*
 * Finds a demo file by the last part of its id and returns it with its type and bytes, which are
 * read or built at the first request and kept in `kept` from then on. The files come from the
 * media folder, except for one PDF that is made here: `manual` writes its objects as text, and
 * `assembled` joins them and adds the table of their offsets.
 */
import { readFileSync, readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const folder = fileURLToPath(new URL('../media/', import.meta.url))
const types: Record<string, string> = {
  jpg: 'image/jpeg',
  mp3: 'audio/mpeg',
  mp4: 'video/mp4',
  pdf: 'application/pdf',
}

const kept = new Map<string, Buffer>()

/** Lessons, sounds, documents and photos of the demo, by file name. `scripts/media.ts` makes them. */
export function mediaFile(id: string) {
  // Several resources may hold the same file: "1_lesson-hd.mp4".
  const name = id.split('_').pop()!
  // The name must equal an entry of the folder, so an id with a slash in its last part finds
  // nothing.
  const isMedium = name === 'manual.pdf' || readdirSync(folder).includes(name)
  if (!isMedium) return undefined
  if (!kept.has(name)) {
    kept.set(name, name === 'manual.pdf' ? manual(300) : readFileSync(folder + name))
  }
  return {
    id: name,
    name,
    type: types[name.split('.').pop()!]!,
    content: kept.get(name)!,
    memberId: '',
  }
}

/**
 * The font's encoding reads two bytes per character with the high byte first, while Node writes
 * the low byte first, hence the swap: 第 (U+7B2C) becomes "7b2c".
 */
const utf16 = (text: string) => Buffer.from(text, 'utf16le').swap16().toString('hex')

/** A long document that leaves its Chinese font and encoding to the reader, as many old ones do. */
function manual(pages: number): Buffer {
  // Objects 1 to 5 are fixed and each page adds two, itself and its text. Index 0 is therefore
  // object 6 with its text in 7, which `objects.length + 2` below must match: 5 + 2 = 7.
  const kids = Array.from({ length: pages }, (_, index) => `${index * 2 + 6} 0 R`).join(' ')
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    `<</Type/Pages/Count ${pages}/Kids[${kids}]/MediaBox[0 0 595 842]/Resources<</Font<</F 3 0 R>>>>>>`,
    '<</Type/Font/Subtype/Type0/BaseFont/STSong-Light/Encoding/UniGB-UCS2-H/DescendantFonts[4 0 R]>>',
    '<</Type/Font/Subtype/CIDFontType0/BaseFont/STSong-Light/CIDSystemInfo<</Registry(Adobe)/Ordering(GB1)/Supplement 4>>/FontDescriptor 5 0 R>>',
    '<</Type/FontDescriptor/FontName/STSong-Light/Flags 6/FontBBox[-25 -254 1000 880]/ItalicAngle 0/Ascent 880/Descent -120/CapHeight 880/StemV 93>>',
  ]
  for (let page = 1; page <= pages; page++) {
    const lines = [
      `设备维护手册　第${page}页`,
      ...Array<string>(24).fill('检查油位、皮带和紧固件，并记录读数。'),
    ]
    const text = lines.map((line, index) => {
      const [size, height] = index ? [16, 740 - index * 28] : [26, 770]
      return `BT /F ${size} Tf 60 ${height} Td <${utf16(line)}> Tj ET`
    })
    const stream = text.join('\n')
    objects.push(
      `<</Type/Page/Parent 2 0 R/Contents ${objects.length + 2} 0 R>>`,
      `<</Length ${stream.length}>>stream\n${stream}\nendstream`,
    )
  }
  return assembled(objects)
}

function assembled(objects: string[]): Buffer {
  let file = '%PDF-1.4\n'
  const places = objects.map((object, index) => {
    // Offsets must be bytes. Counting characters works because the text is plain ASCII, written as
    // latin1; the first object starts at 9, the length of the header line.
    const place = file.length
    file += `${index + 1} 0 obj\n${object}\nendobj\n`
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  const end = file.length
  file += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`
  file += `trailer\n<</Size ${objects.length + 1}/Root 1 0 R>>\nstartxref\n${end}\n%%EOF`
  return Buffer.from(file, 'latin1')
}
