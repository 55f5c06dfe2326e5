import { execFileSync } from 'node:child_process'
import { mkdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { type Page, chromium } from '@playwright/test'

/**
 * Renders the pictures of the guide, and the covers, banners and portraits of the demo, which are all
 * kept in the repository. Needs
 * ffmpeg; takes half an hour without a graphics card: `npx tsx scripts/pictures.ts [name…]`.
 */
const path = (file: string) => fileURLToPath(new URL(file, import.meta.url))
const demo = path('../demo/media/')
const source = ['shapes', 'scenes', 'light']
  .map((name) => readFileSync(path(`./pictures/${name}.glsl`), 'utf8'))
  .join('\n')

/** Ground, main colour, its pale companion, accent. */
const palettes = {
  sky: ['#a6c3ee', '#2c5fc9', '#eef4ff', '#ffb24d'],
  coral: ['#f0b79f', '#cf5138', '#fff0e8', '#27717a'],
  mint: ['#a3cfb4', '#23795c', '#eaf6ee', '#f7bd55'],
  lilac: ['#c0b4e8', '#5f46b5', '#f1edff', '#ff9d78'],
  sand: ['#ecd5a4', '#d9822b', '#fff6e0', '#38599f'],
  teal: ['#98cbd1', '#176f7d', '#e6f6f7', '#f07a60'],
  night: ['#34507f', '#7eaef8', '#e9f1ff', '#ffc05a'],
  rose: ['#eeb6c2', '#b73e5d', '#fff0f3', '#3b7391'],
  forest: ['#1f5b4f', '#7cc6a4', '#e9f7f0', '#ffc868'],
  brick: ['#a94c38', '#f3a27c', '#fff0e8', '#ffd27d'],
} satisfies Record<string, [string, string, string, string]>
type Palette = keyof typeof palettes

/** How much smaller than modelled each scene is shown, and the colours of its two covers. */
const covers: Record<string, [scale: number, Palette, Palette]> = {
  books: [0.85, 'sky', 'mint'],
  chart: [1, 'night', 'teal'],
  talk: [1, 'mint', 'coral'],
  shield: [0.97, 'lilac', 'night'],
  bulb: [1.1, 'night', 'rose'],
  gears: [0.97, 'teal', 'sand'],
  team: [0.78, 'sky', 'forest'],
  trophy: [0.9, 'coral', 'night'],
  plant: [0.87, 'mint', 'sand'],
  player: [0.92, 'lilac', 'teal'],
  laptop: [0.97, 'rose', 'sky'],
  clock: [0.97, 'sand', 'lilac'],
  target: [1, 'sky', 'coral'],
  blocks: [0.88, 'coral', 'mint'],
  rocket: [0.97, 'night', 'lilac'],
  coins: [0.8, 'mint', 'sky'],
  padlock: [0.95, 'teal', 'rose'],
  research: [0.95, 'sand', 'night'],
  microphone: [0.97, 'rose', 'sky'],
  checklist: [1, 'mint', 'sky'],
  mountain: [1.4, 'teal', 'coral'],
  parcels: [0.87, 'sand', 'teal'],
  contract: [0.95, 'lilac', 'mint'],
  diploma: [0.88, 'night', 'coral'],
}

const banners: Record<string, [scene: string, Palette]> = {
  'banner-digital': ['laptop', 'night'],
  'banner-leaders': ['mountain', 'brick'],
  'banner-safety': ['shield', 'forest'],
  'banner-report': ['trophy', 'night'],
}

/** The pages that explain the client at its first start. */
const guide: Record<string, [scene: string, Palette]> = {
  one: ['player', 'sky'],
  two: ['checklist', 'mint'],
  three: ['talk', 'lilac'],
  four: ['diploma', 'sand'],
}

const skins = ['#f3c9ac', '#eebb98', '#f7d3ba']
const hairs = ['#231d1c', '#33241d', '#191719', '#4b2f20']

/** Hair by its name in `scenes.glsl`, and whether the colleague wears glasses. */
const people = (
  'PARTED LONG SHORT LONG SHORT BUN PARTED SHORT LONG PARTED BOB SHORT PARTED BUN SHORT LONG ' +
  'BOB PARTED BUN SHORT PARTED LONG SHORT BOB'
).split(' ')
const withGlasses = [6, 8, 12, 19, 21]

interface Picture {
  name: string
  folder?: string
  scene: string
  size: [width: number, height: number]
  colours: string[]
  defines?: string
  scale?: number
  aside?: number
  zoom?: number
  height?: number
}

const pictures: Picture[] = [
  ...Object.entries(covers).flatMap(([scene, [scale, ...pair]]) =>
    pair.map((palette, index) => ({
      name: `${scene}-${index + 1}`,
      scene,
      scale,
      size: [560, 315] as [number, number],
      colours: palettes[palette],
    })),
  ),
  ...Object.entries(banners).map(([name, [scene, palette]]) => {
    const isLow = name === 'banner-report'
    return {
      name,
      scene,
      scale: covers[scene]![0] * (isLow ? 1.05 : 1.22),
      aside: isLow ? 1.3 : 0.6,
      size: [1000, isLow ? 270 : 480] as [number, number],
      colours: palettes[palette],
    }
  }),
  {
    name: 'start',
    scene: 'plant',
    size: [540, 960],
    colours: palettes.mint,
    zoom: 1.35,
    height: 0.7,
  },
  ...Object.entries(guide).map(([name, [scene, palette]]) => ({
    name,
    folder: path('../src/assets/img/guide/'),
    scene,
    scale: covers[scene]![0],
    size: [540, 600] as [number, number],
    colours: palettes[palette],
    zoom: 1.9,
    height: 0.9,
  })),
  ...people.map((look, index) => ({
    name: `person-${index + 1}`,
    scene: 'person',
    size: [192, 192] as [number, number],
    colours: [
      ...Object.values(palettes)[(index * 3 + 1) % 8]!,
      skins[index % 3]!,
      hairs[(index * 5 + 2) % 4]!,
    ],
    defines: `const int look = ${look}, glasses = ${withGlasses.includes(index) ? 1 : 0};`,
    zoom: 3.25,
    height: 1.12,
  })),
]

const PASSES = 10

/** Draws in the page, since only a browser has a shader compiler at hand. */
async function render(page: Page, picture: Picture): Promise<string> {
  const { scene, defines = '', size, colours } = picture
  const { scale = 1, aside = 0, zoom = 2.5, height = 0.98 } = picture
  const [ground, main, pale, accent, skin = '#000000', hair = '#000000'] = colours
  const shader = `#version 300 es
    precision highp float;
    precision highp int;
    #define SAMPLES 4
    #define SCENE ${scene}
    ${source.replace('/** A colleague', `${defines || 'const int look = 0, glasses = 0;'}\n/** A colleague`)}`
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
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 3, -1, -1, 3]), gl.STATIC_DRAW)
  gl.enableVertexAttribArray(0)
  gl.vertexAttribPointer(0, 2, gl.FLOAT, false, 0, 0)

  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture())
  gl.texStorage2D(gl.TEXTURE_2D, 1, gl.RGBA32F, width, height)
  gl.bindFramebuffer(gl.FRAMEBUFFER, gl.createFramebuffer())
  const texture = gl.getParameter(gl.TEXTURE_BINDING_2D) as WebGLTexture
  gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, texture, 0)

  const place = (name: string) => gl.getUniformLocation(program, name)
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
    await new Promise((resolve) => setTimeout(resolve))
  }
  gl.getExtension('WEBGL_lose_context')!.loseContext()

  const image = new ImageData(width, height)
  for (let i = 0; i < sum.length; i++) {
    const row = height - 1 - Math.floor(i / 4 / width)
    const light = sum[i]! / (1 + Math.max(0, sum[i]! - 0.75) * 0.55)
    image.data[row * width * 4 + (i % (width * 4))] = i % 4 === 3 ? 255 : 255 * light ** (1 / 2.2)
  }
  const shown = Object.assign(document.createElement('canvas'), { width, height })
  shown.getContext('2d')!.putImageData(image, 0, 0)
  return shown.toDataURL('image/png').split(',')[1]!
}

/** Smooths away the grain that is left and packs the picture. */
function save({ name, folder = demo }: Picture, png: string) {
  const filter = ['-vf', 'nlmeans=s=3:p=5:r=9', '-q:v', '4', '-map_metadata', '-1']
  const input = Buffer.from(png, 'base64')
  execFileSync(
    'ffmpeg',
    ['-y', '-loglevel', 'error', '-i', '-', ...filter, `${folder}${name}.jpg`],
    {
      input,
    },
  )
}

mkdirSync(demo, { recursive: true })
const wanted = process.argv.slice(2)
const browser = await chromium.launch({
  executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
  args: ['--use-angle=swiftshader', '--enable-unsafe-swiftshader'],
})
const page = await browser.newPage()
// Functions that are sent to the page carry a helper of the compiler's.
await page.addInitScript('window.__name = (one) => one')
await page.goto('about:blank')
for (const picture of pictures) {
  if (wanted.length && !wanted.includes(picture.name)) continue
  save(picture, await render(page, picture))
  console.log(picture.name)
}
await browser.close()
