interface Source {
  src: string
  /** Asks for the file's address anew: delivery networks hand out some that run out. */
  renewed?: (() => Promise<string | undefined>) | undefined
}

/** One file of a video; several of them are renditions of the same one. */
export interface VideoSource extends Source {
  type?: string
  /** Number and label of the definition. */
  def?: number
  name?: string
  /** Bytes, for the mobile-data warning. */
  size?: number
}

export interface VideoOptions {
  /** The first one is played until the member chooses another. */
  sources: VideoSource[]
  /** Seconds to start from. */
  location?: number | string
  autoplay?: boolean
  loop?: boolean
  muted?: boolean
  poster?: string
  /** Is sent at this moment: it has no length, and a pause leaves a gap. */
  live?: boolean
  /** Of the element. */
  id?: string
}

export interface AudioOptions extends Source {
  /** Seconds to start from. */
  location?: number | string
  autoplay?: boolean
  /** Makes room for it below the record, which a tap then starts and stops. */
  title?: string
  /** Shows the browser's own controls in place of the bar. */
  controls?: boolean
  /** Of the player, in px for a screen 375 wide. */
  height?: number
  /** Bytes, for the mobile-data warning. */
  size?: number
}
