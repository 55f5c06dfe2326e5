/*
 * Renders a scene written in GLSL to a PNG, given back as base64 text. `openPage` starts a browser
 * whose page can be used for many pictures. `render` fills in defaults, joins the shader files
 * into one source and sends it with plain data to `draw`, which runs inside the page. There
 * several noisy passes are averaged in floating point and only then turned into 8-bit colours.
 */
import { readFileSync } from 'node:fs'
import { type Page, chromium } from '@playwright/test'
import { chromiumPath } from '../chromium'

export interface Rendered {
  /** File with the scenes. */
  room?: string
  scene: string
  size: [width: number, height: number]
  colours: string[]
  defines?: string
  scale?: number
  aside?: number
  zoom?: number
  height?: number
}

/**
 * Each pass has its own seed, so more passes mean less grain and proportionally more time.
 */
const PASSES = 10
const text = (name: string) => readFileSync(new URL(`./${name}.glsl`, import.meta.url), 'utf8')

/** A page with a shader compiler. */
export async function openPage(): Promise<Page> {
  // SwiftShader computes WebGL on the processor, so no graphics card is needed.
  const browser = await chromium.launch({
    executablePath: chromiumPath(),
    args: ['--use-angle=swiftshader', '--enable-unsafe-swiftshader'],
  })
  const page = await browser.newPage()
  // Functions that are sent to the page carry a helper of the compiler's.
  await page.addInitScript('window.__name = (one) => one')
  // Init scripts take effect at a navigation, so the page is loaded once more before anything is
  // evaluated in it.
  await page.goto('about:blank')
  return page
}

/** Draws in the page, since only a browser has a shader compiler at hand. */
export async function render(page: Page, picture: Rendered): Promise<string> {
  const { scene, room = 'scenes', size, colours } = picture
  const { defines = 'const int look = 0, glasses = 0;' } = picture
  const { scale = 1, aside = 0, zoom = 2.5, height = 0.98 } = picture
  const [ground, main, pale, accent, skin = '#000000', hair = '#000000'] = colours
  // `#version` must open the source, with nothing before it. The defines precede the scene files
  // so that these can use them.
  const shader = `#version 300 es
    precision highp float;
    precision highp int;
    #define SAMPLES 4
    #define SCENE ${scene}
    ${defines}
    ${[text('shapes'), text(room), text('light')].join('\n')}`
  // `draw` travels as source text and its argument as serialised data, hence no references to this
  // module. The place of a colour is its index in the shader: skin is 6, hair 7.
  return page.evaluate(draw, {
    shader,
    size,
    passes: PASSES,
    colours: [ground, main, pale, accent, '#f6f6f7', '#4a4d5e', skin, hair, '#c4645a'] as string[],
    numbers: { scale, aside, zoom, height },
  })
}

interface Work {
  shader: string
  size: [number, number]
  passes: number
  colours: string[]
  numbers: Record<string, number>
}

async function draw({ shader, size, passes, colours, numbers }: Work): Promise<string> {
  const [width, height] = size
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const gl = canvas.getContext('webgl2')!
  // Without this extension WebGL 2 can't render into the 32-bit float texture below.
  gl.getExtension('EXT_color_buffer_float')
  const program = gl.createProgram()
  const corners = '#version 300 es\nin vec2 at; void main() { gl_Position = vec4(at, 0, 1); }'
  for (const [type, text] of [
    [gl.VERTEX_SHADER, corners],
    [gl.FRAGMENT_SHADER, shader],
  ] as const) {
    const part = gl.createShader(type)!
    gl.shaderSource(part, text)
    gl.compileShader(part)
    if (!gl.getShaderParameter(part, gl.COMPILE_STATUS)) throw new Error(gl.getShaderInfoLog(part)!)
    gl.attachShader(program, part)
  }
  gl.linkProgram(program)
  gl.useProgram(program)
  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer())
  // One triangle reaching beyond the view covers all of it, so each pixel is shaded once.
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 3, -1, -1, 3]), gl.STATIC_DRAW)
  gl.enableVertexAttribArray(0)
  gl.vertexAttribPointer(0, 2, gl.FLOAT, false, 0, 0)

  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture())
  gl.texStorage2D(gl.TEXTURE_2D, 1, gl.RGBA32F, width, height)
  gl.bindFramebuffer(gl.FRAMEBUFFER, gl.createFramebuffer())
  const texture = gl.getParameter(gl.TEXTURE_BINDING_2D) as WebGLTexture
  gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, texture, 0)

  const place = (name: string) => gl.getUniformLocation(program, name)
  // Turns hex colours into linear light: `80` is 128 / 255, or 0.502, and becomes about 0.22.
  const linear = colours.flatMap((colour) =>
    [1, 3, 5].map((at) => (parseInt(colour.slice(at, at + 2), 16) / 255) ** 2.2),
  )
  gl.uniform2f(place('size'), width, height)
  gl.uniform3fv(place('colours'), linear)
  for (const [name, value] of Object.entries(numbers)) gl.uniform1f(place(name), value)

  const sum = new Float32Array(width * height * 4)
  const one = new Float32Array(sum.length)
  for (let pass = 1; pass <= passes; pass++) {
    gl.uniform1f(place('seed'), pass)
    gl.drawArrays(gl.TRIANGLES, 0, 3)
    gl.readPixels(0, 0, width, height, gl.RGBA, gl.FLOAT, one)
    for (let i = 0; i < sum.length; i++) sum[i]! += one[i]! / passes
    // Lets the page handle its other events between passes.
    await new Promise((resolve) => setTimeout(resolve))
  }
  // The page is reused and browsers limit the number of live contexts, so this one is given up at
  // once.
  gl.getExtension('WEBGL_lose_context')!.loseContext()

  const image = new ImageData(width, height)
  for (let i = 0; i < sum.length; i++) {
    // WebGL counts rows from the bottom and an image from the top, so the first row read becomes
    // the last.
    const row = height - 1 - Math.floor(i / 4 / width)
    const covered = sum[i - (i % 4) + 3]!
    // Colours are summed weighted by coverage, so 0.3 at half coverage is really 0.6. Where
    // nothing was hit, dividing by 1 avoids NaN.
    const own = sum[i]! / (covered || 1)
    // Values up to 0.75 stay as they are and brighter ones are compressed: 1 becomes about 0.88.
    const light = own / (1 + Math.max(0, own - 0.75) * 0.55)
    // Colours get gamma, transparency doesn't. The array clamps what still exceeds 255.
    image.data[row * width * 4 + (i % (width * 4))] =
      255 * (i % 4 === 3 ? covered : light ** (1 / 2.2))
  }
  const shown = Object.assign(document.createElement('canvas'), { width, height })
  shown.getContext('2d')!.putImageData(image, 0, 0)
  return shown.toDataURL('image/png').split(',')[1]!
}
