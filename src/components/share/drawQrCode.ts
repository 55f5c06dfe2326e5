/** Sharp also on screens with many pixels to a point. */
const DENSITY = 3
/** Of the width: what the error correction can spare. */
const LOGO = 0.22

/** The picture as a data address; empty for a text that is too long for a code. */
export async function drawQrCode(text: string, size: number, logo: string): Promise<string> {
  const { toCanvas } = await import('qrcode')
  const canvas = document.createElement('canvas')
  try {
    await toCanvas(canvas, text, {
      errorCorrectionLevel: logo ? 'H' : 'M',
      margin: 2,
      width: size * DENSITY,
    })
  } catch (error) {
    console.warn('QR code:', (error as Error).message)
    return ''
  }
  if (logo) await drawLogo(canvas, logo).catch(() => console.warn('QR code: no logo', logo))
  return canvas.toDataURL()
}

async function drawLogo(canvas: HTMLCanvasElement, address: string): Promise<void> {
  const picture = new Image()
  // Only a picture that its host gives away leaves the canvas readable.
  picture.crossOrigin = 'anonymous'
  picture.src = address
  await picture.decode()
  const width = canvas.width * LOGO
  const [start, rim] = [(canvas.width - width) / 2, width * 0.08]
  const context = canvas.getContext('2d')!
  context.fillStyle = '#fff'
  context.fillRect(start - rim, start - rim, width + 2 * rim, width + 2 * rim)
  context.drawImage(picture, start, start, width, width)
}
