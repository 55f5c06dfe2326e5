/** The platform takes no larger picture, in bytes. */
const MOST = 5_000_000
/** In pixels. By its longer side a long screenshot couldn't be read any more. */
const SHORTER_SIDE = 1920
/** No iPhone draws a larger one. */
const AREA = 16_000_000

/** The picture that is sent: a photo of today's phones may be too large for the platform. */
export async function smallerPicture(file: File): Promise<File> {
  // A picture that moves would stand still. Older engines draw what the camera stored on its side so.
  const isLeft = file.type === 'image/gif' || !CSS.supports('image-orientation', 'from-image')
  if (file.size <= MOST || isLeft) return file
  const picture = Object.assign(new Image(), { src: URL.createObjectURL(file) })
  try {
    await picture.decode()
    const { naturalWidth: width, naturalHeight: height } = picture
    const scale = Math.min(
      1,
      SHORTER_SIDE / Math.min(width, height),
      Math.sqrt(AREA / (width * height)),
    )
    for (const quality of [0.85, 0.6, 0.4]) {
      const smaller = await asJpeg(picture, [width * scale, height * scale], quality)
      if (smaller && smaller.size <= MOST) return named(smaller, file.name)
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
