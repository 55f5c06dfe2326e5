import { addAsset } from './assets'

/** Times are in seconds since the epoch. */
export interface WebcastChatEntry {
  sender: string
  sendTime: number
  /** Markup of the webcast service. */
  content: string
}

/** The phone's form names the answerer in `resName`, and what is a question by `isQuestion`. */
export interface WebcastQaEntry {
  isCanceled?: boolean
  submitor: string
  question: string
  submitTime: number
  answerBy?: string
  answer?: string
  answerTime?: number
  state?: string
  isQuestion?: boolean
  resName?: string
}

export interface WebcastViewer {
  id: string
  uid: string
  nickName: string
}

export interface WebcastListener {
  chat: (entry: WebcastChatEntry) => void
  question: (entry: WebcastQaEntry) => void
}

export interface WebcastLine {
  /** Resolve once the service has taken it. */
  sendChat: (text: string) => Promise<void>
  sendQuestion: (text: string) => Promise<void>
  close: () => void
}

/** What a deployment's script brings to browsers: the chat and the questions of a webcast. */
export interface WebcastChannel {
  open(viewer: WebcastViewer, listener: WebcastListener): WebcastLine
}

/** Nothing where the deployment has no such script. */
export async function webcastChannel(): Promise<WebcastChannel | undefined> {
  const found = () => (window as { WebcastChannel?: WebcastChannel }).WebcastChannel
  const { webcastScript } = window.deployment
  if (!found() && webcastScript) await addAsset('script', { src: webcastScript })
  return found()
}
