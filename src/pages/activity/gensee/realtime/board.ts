/** Places and widths are shares of the board's own width and height. */
export interface Stroke {
  colour: string
  width: number
  points: [x: number, y: number][]
}

export interface Board {
  page: number
  pages: Stroke[][]
}

/** Draws a page on a canvas whose size is already that of its pixels. */
export function drawPage(canvas: HTMLCanvasElement, strokes: Stroke[]): void {
  const pen = canvas.getContext('2d')
  if (!pen) return
  const { width, height } = canvas
  pen.clearRect(0, 0, width, height)
  pen.lineCap = pen.lineJoin = 'round'
  for (const { colour, width: share, points } of strokes) {
    pen.strokeStyle = colour
    pen.lineWidth = Math.max(share * width, 1)
    pen.beginPath()
    for (const [x, y] of points) pen.lineTo(x * width, y * height)
    // A tap of the pen is a dot.
    if (points.length === 1) pen.lineTo(points[0]![0] * width, points[0]![1] * height)
    pen.stroke()
  }
}
