/** Pixels of the picture for one of the page: sharp when printed. */
const DENSITY = 3

/** The lines of a text node as they stand on the page, or each sign by itself where they stand apart. */
function linesOf(node: Text, isSpaced: boolean): { text: string; box: DOMRect }[] {
  // Each sign is measured by itself, since the node doesn't tell where the browser broke its
  // lines.
  const range = document.createRange()
  const lines: { text: string; box: DOMRect }[] = []
  for (let at = 0; at < node.length; at++) {
    range.setStart(node, at)
    range.setEnd(node, at + 1)
    const box = range.getBoundingClientRect()
    // Collapsed white space has no width and is left out.
    if (!box.width) continue
    const line = lines.at(-1)
    // A sign joins the line when its top lies less than half its height away: at height 20, tops
    // of 100 and 104 make one line, 100 and 124 make two. The line keeps the box of its first
    // sign, so it is drawn from there.
    const isSame = !isSpaced && line && Math.abs(line.box.top - box.top) < box.height / 2
    if (isSame) line.text += node.data[at]
    else lines.push({ text: node.data[at]!, box })
  }
  return lines
}

async function readable(src: string): Promise<HTMLImageElement> {
  const picture = new Image()
  // Must be set before `src`: a picture fetched from another origin without it would taint the
  // canvas, and `toBlob` would throw.
  picture.crossOrigin = 'anonymous'
  picture.src = src
  await picture.decode()
  return picture
}

async function drawPictures(
  context: CanvasRenderingContext2D,
  sheet: HTMLElement,
  scale: number,
  which: string,
): Promise<void> {
  const shown = [...sheet.querySelectorAll<HTMLImageElement>(which)]
  const loaded = await Promise.all(shown.map(({ currentSrc, src }) => readable(currentSrc || src)))
  const origin = sheet.getBoundingClientRect()
  for (const [place, img] of shown.entries()) {
    const { left, top, width, height } = img.getBoundingClientRect()
    // The rectangles are measured as shown; dividing by `scale` gives the sheet's own units. At
    // scale 0.5, 100 pixels from the edge become 200.
    const [x, y] = [(left - origin.left) / scale, (top - origin.top) / scale]
    context.drawImage(loaded[place]!, x, y, width / scale, height / scale)
  }
}

/** What lies under the words, and the lines that names are written on. */
function drawLines(context: CanvasRenderingContext2D, sheet: HTMLElement, scale: number): void {
  const origin = sheet.getBoundingClientRect()
  for (const element of sheet.querySelectorAll(':scope > div *')) {
    const { backgroundColor, borderBottomColor, borderBottomWidth, color, textDecorationLine } =
      getComputedStyle(element)
    const border = Number.parseFloat(borderBottomWidth) || 0
    // An inline element that wraps has a rectangle for each of its lines, so each line gets its
    // own underline.
    for (const { left, top, width, height } of element.getClientRects()) {
      const [x, y] = [(left - origin.left) / scale, (top - origin.top) / scale]
      const [wide, high] = [width / scale, height / scale]
      const fill = (look: string, from: number, thick: number) => {
        context.fillStyle = look
        context.fillRect(x, y + from, wide, thick)
      }
      fill(backgroundColor, 0, high)
      // The border comes from the computed style, not from a measured rectangle, and is therefore
      // not divided by `scale`.
      if (border) fill(borderBottomColor, high - border, border)
      if (textDecorationLine.includes('underline')) fill(color, high * 0.92, 1)
    }
  }
}

function drawText(context: CanvasRenderingContext2D, sheet: HTMLElement, scale: number): void {
  const origin = sheet.getBoundingClientRect()
  const nodes = document.createTreeWalker(sheet, NodeFilter.SHOW_TEXT)
  while (nodes.nextNode()) {
    const node = nodes.currentNode as Text
    const { color, fontFamily, fontSize, fontStyle, fontWeight, letterSpacing } = getComputedStyle(
      node.parentElement!,
    )
    context.fillStyle = color
    context.font = `${fontStyle} ${fontWeight} ${fontSize} ${fontFamily}`
    // `linesOf` gives boxes, not baselines, so the text is hung on the middle of its box.
    context.textBaseline = 'middle'
    for (const { text, box } of linesOf(node, letterSpacing !== 'normal')) {
      const [left, middle] = [box.left - origin.left, box.top - origin.top + box.height / 2]
      context.fillText(text, left / scale, middle / scale)
    }
  }
}

/** A certificate as a picture: its background with what lies over it. `scale`: as it is shown. */
export async function certificatePicture(sheet: HTMLElement, scale: number): Promise<Blob> {
  const [width, height] = [sheet.offsetWidth, sheet.offsetHeight]
  const canvas = document.createElement('canvas')
  Object.assign(canvas, { width: width * DENSITY, height: height * DENSITY })
  const context = canvas.getContext('2d')!
  // From here on, drawing is in units of the page: a sheet 800 wide has a canvas of 2400, and a
  // point at 800 lands on its edge.
  context.scale(DENSITY, DENSITY)
  // Later layers cover earlier ones, so the order counts: background picture, coloured boxes,
  // pictures inside the sheet, and the words last.
  await drawPictures(context, sheet, scale, ':scope > img')
  drawLines(context, sheet, scale)
  // Seals and signatures.
  await drawPictures(context, sheet, scale, ':scope > div img')
  drawText(context, sheet, scale)
  return new Promise((resolve, reject) =>
    canvas.toBlob((blob) => (blob ? resolve(blob) : reject(new Error('no picture')))),
  )
}
