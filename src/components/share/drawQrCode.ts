/** Sharp also on screens with many pixels to a point. */
const DENSITY = 3
/** So long a code waits for its logo. The next one may have it. */
const PATIENCE = 1000
/** Of the width: what the error correction can spare. */
const LOGO = 0.22

/** The picture as a data address; empty for a text that is too long for a code. */
export async function drawQrCode(text: string, size: number, logo: string): Promise<string> {
  const { toCanvas } = await import('qrcode')
  const canvas = document.createElement('canvas')
  try {
    await toCanvas(canvas, text, {
      errorCorrectionLevel: logo ? 'Q' : 'M',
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
  const late = new Promise<never>((_, reject) => window.setTimeout(reject, PATIENCE))
  await Promise.race([picture.decode(), late])
  const room = canvas.width * LOGO
  // A wide logo covers no more than a square one.
  const shape = Math.min(Math.max(picture.naturalWidth / picture.naturalHeight || 1, 0.4), 2.5)
  const [width, height] = [room * Math.sqrt(shape), room / Math.sqrt(shape)]
  const [left, top] = [(canvas.width - width) / 2, (canvas.height - height) / 2]
  const rim = room * 0.08
  const context = canvas.getContext('2d')!
  context.fillStyle = '#fff'
  context.fillRect(left - rim, top - rim, width + 2 * rim, height + 2 * rim)
  context.drawImage(picture, left, top, width, height)
}
