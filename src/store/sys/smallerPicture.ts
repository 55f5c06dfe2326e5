/** The platform takes no larger picture, in bytes. */
const MOST = 5_000_000
/** Everybody who sees a photo fetches it as it was sent: there are no smaller copies. */
const MOST_OF_PHOTO = 1_000_000
const MOST_OF_PORTRAIT = 100_000
const PHOTO = /jpe?g|hei[cf]/
/** As some Android phones store their photos. Hardly any browser shows it, and not every system names its type. */
export const isHeic = ({ type, name }: File): boolean => /hei[cf]\b/i.test(type || name)
/** In pixels. By its longer side a long screenshot couldn't be read any more. */
const SHORTER_SIDE = 1920
const SHORTER_SIDE_OF_PORTRAIT = 480
/** No iPhone draws a larger one. */
const AREA = 16_000_000

/** The picture that is sent: as small as its words can still be read. */
export async function smallerPicture(file: File, isPortrait = false): Promise<File> {
  // A picture that moves would stand still. Older engines draw what the camera stored on its side so.
  const isLeft = file.type === 'image/gif' || !CSS.supports('image-orientation', 'from-image')
  const isPhoto = PHOTO.test(file.type)
  let most = isPhoto ? MOST_OF_PHOTO : MOST
  if (isPortrait && (isPhoto || file.type === 'image/png')) most = MOST_OF_PORTRAIT
  const isUnseen = isHeic(file)
  if (!isUnseen && (file.size <= most || isLeft)) return file
  const picture = Object.assign(new Image(), { src: URL.createObjectURL(file) })
  try {
    await picture.decode()
    const { naturalWidth: width, naturalHeight: height } = picture
    const shorter = Math.min(width, height)
    // Many phones keep screenshots as photos; long ones have small letters.
    const isLong = !isPortrait && Math.max(width, height) > 3 * shorter
    if (isLong && file.size <= MOST && !isUnseen) return file
    const scale = Math.min(
      1,
      (isPortrait ? SHORTER_SIDE_OF_PORTRAIT : SHORTER_SIDE) / shorter,
      Math.sqrt(AREA / (width * height)),
    )
    for (const [quality, limit] of [
      [0.85, isLong ? MOST : most],
      [0.7, MOST],
      [0.4, MOST],
    ] as const) {
      const smaller = await asJpeg(picture, [width * scale, height * scale], quality)
      if (smaller && smaller.size <= limit)
        return isUnseen || smaller.size < file.size ? named(smaller, file.name) : file
    }
  } catch {
    // The browser can't read its kind.
  } finally {
    URL.revokeObjectURL(picture.src)
  }
  return file
}

const named = (picture: Blob, name: string) =>
  new File([picture], `${name.replace(/\.\w+$/, '')}.jpg`, { type: 'image/jpeg' })

export async function asJpeg(
  picture: CanvasImageSource,
  [width, height]: [number, number],
  quality: number,
): Promise<Blob | null> {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const brush = canvas.getContext('2d')!
  // What is transparent would be black.
  brush.fillStyle = '#fff'
  brush.fillRect(0, 0, width, height)
  brush.drawImage(picture, 0, 0, width, height)
  const drawn = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', quality))
  // An iPhone gives a page only so much room for canvases, and takes its time to clear them away.
  canvas.width = 0
  return drawn
}
