import { mediaFile } from '../company/media'
import { knowledge } from './items'

const contents: Record<string, string> = {
  mp4: 'lesson-sd.mp4',
  mp3: 'podcast.mp3',
  pdf: 'handbook.pdf',
}

const text = Buffer.from('会议室的投影仪、白板和门禁，请在离开前关闭。\n'.repeat(200))

/** The documents hold the same few contents, each under an address of its own. */
export function knowledgeFile(id: string) {
  const item = knowledge.find(({ resourceId }) => resourceId === id)
  if (!item) return undefined
  const medium = contents[id.split('.').pop()!]
  const { type, content } = (medium && mediaFile(medium)) || {
    type: 'application/octet-stream',
    content: text,
  }
  return { id, name: item.name, type, content, memberId: item.uploadMember.id }
}

/** A preview shows office documents as PDF. */
export const inPdf = (id: string) =>
  /\.(docx|xlsx|pptx|wps|ppsx|rtf)$/.test(id) ? 'handbook.pdf' : id
