/*
 * Turns short picture descriptions into PNG files. A description is either a `Piece`, which
 * `rendered` expands for the shader in `render`, or a function in `flat` that draws on a plain
 * canvas inside the browser. Both ways yield a PNG as base64 text, which `save` smooths with
 * ffmpeg, packs with pngquant and writes under its name. One page serves all pictures in turn and
 * is closed after the loop. Names on the command line narrow the run.
 */
import { execFileSync } from 'node:child_process'
import { mkdirSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { type Rendered, openPage, render } from './pictures/render.ts'

/**
 * Renders the pictures of the level map and the medals of subjects, which are kept in the repository. Needs ffmpeg
 * and pngquant: `npx tsx scripts/levelMap.ts [name…]`.
 */
const folder = fileURLToPath(new URL('../public/static/subject/gamePlanet/', import.meta.url))

/** Main colour, its companion, accent. */
type Colours = [string, string, string]
const isle: Colours = ['#4fc08d', '#8d83dd', '#ffb545']
const gold: Colours = ['#3f7df0', '#ffe08a', '#ffb020']

type Piece = [scene: string, width: number, height: number, colours: Colours, defines?: object]

/** As the shader reads numbers. */
const shape = (width: number, height: number) => (width / height).toFixed(3)

/**
 * `shape` keeps the decimal point, so 456 by 76 gives `6.000`; a bare `6` would be an integer to
 * the shader. The edge depends on the height: 116 gets `.1`, 76 gets `.14`.
 */
const plate = (width: number, height: number): Piece => [
  'plate',
  width,
  height,
  ['#ffffff', '#ffffff', '#ffc45c'],
  { WIDTH: shape(width, height), EDGE: height > 100 ? '.1' : '.14' },
]
const letter = (state: number, ...colours: Colours): Piece => [
  'envelope',
  120,
  96,
  colours,
  { LETTER: state },
]
const button = (width: number, height: number, defines = {}): Piece => [
  'button',
  width,
  height,
  ['#2f7bf5', '#ffffff', '#ffffff'],
  { WIDTH: shape(width, height), ...defines },
]
const ribbon = (width: number, height: number): Piece => [
  'ribbon',
  width,
  height,
  ['#f2643d', '#c9432a', '#ffffff'],
  { WIDTH: shape(width, height) },
]
const digits = (name: string, width: number, height: number, colour: string) =>
  Array.from({ length: 10 }, (_, digit): [string, Piece] => [
    name + digit,
    ['digit', width, height, [colour, colour, colour], { DIGIT: digit }],
  ])

/**
 * Keys are paths below `folder` and also the names for the command line, so `../icon-award1` lands
 * one folder up and has to be asked for with its dots.
 */
const pieces: Record<string, Piece> = {
  planet: ['planet', 750, 700, ['#8a6fe8', '#b79cf7', '#ffc45c']],
  land: ['land', 750, 912, ['#4fc08d', '#3aa57a', '#f2643d']],
  jie: ['level', 280, 288, isle],
  zhang: ['chapter', 600, 612, isle],
  cloudy: ['cloud', 324, 184, gold],
  close_letter: letter(0, '#b9c6e6', '#8fa1cd', '#6b7fb3'),
  open_letter: letter(1, '#ffffff', '#ffd68a', '#2f7bf5'),
  letter: letter(2, '#ffe08a', '#ffc03d', '#ffffff'),
  bg_letter: plate(228, 116),
  bg_longletter: plate(456, 76),
  pass_medal: ['medal', 148, 156, ['#f2643d', '#ffe08a', '#ffb020']],
  xuanxiu: ['bonus', 292, 300, ['#f2643d', '#ffffff', '#ffb545']],
  fill: ribbon(416, 192),
  compeleted_icon: ['tick', 50, 48, ['#22b573', '#ffffff', '#ffffff']],
  'ok-btn': button(88, 56),
  back_btn: button(92, 84, { BACK: 1 }),
  tip_tit: ribbon(408, 100),
  tip_icon: ['cup', 274, 280, gold],
  // Of the ranking of learners: gold, silver, bronze.
  '../icon-award1': ['medal', 72, 76, ['#f2643d', '#ffe08a', '#ffb020']],
  '../icon-award2': ['medal', 72, 76, ['#3f7df0', '#eef2fa', '#b4c0d6']],
  '../icon-award3': ['medal', 72, 76, ['#4fc08d', '#f3c8a4', '#d08a52']],
  ...Object.fromEntries([...digits('s', 36, 36, '#27407c'), ...digits('c', 64, 76, '#ffd65c')]),
}

/**
 * The piece's own values replace the defaults, so each name is defined once: `plate(456, 76)`
 * gives CLEAR 1, LETTER 0, WIDTH 6.000 and EDGE .14.
 */
const defined = (defines: object) =>
  Object.entries({ CLEAR: 1, LETTER: 0, WIDTH: '1.', EDGE: '.1', ...defines })
    .map(([name, value]) => `#define ${name} ${value}`)
    .join('\n')

/**
 * `render` takes the first colour as the ground, so black goes before the piece's three.
 */
const rendered = ([scene, width, height, colours, defines = {}]: Piece): Rendered => ({
  room: 'levelMap',
  scene,
  size: [width, height],
  colours: ['#000000', ...colours],
  defines: `\n${defined(defines)}`,
  zoom: 3.7,
})

/** A sky that repeats, and rays of light. Both are drawn in the page. */
const flat: Record<string, () => string> = {
  // The page receives this function as source text, so it can use its own locals and the browser's
  // globals but nothing from this module.
  bg() {
    const canvas = Object.assign(document.createElement('canvas'), { width: 750, height: 1000 })
    const context = canvas.getContext('2d')!
    context.fillStyle = '#18235c'
    context.fillRect(0, 0, 750, 1000)
    // A fixed seed gives the same stars in every run.
    let seed = 7
    const next = () => (seed = (seed * 16807) % 2147483647) / 2147483647
    for (let star = 0; star < 90; star++) {
      // The cube favours small stars: 0.5 gives a radius of 1.425, and the limit is 4.4. Centres
      // keep 10 from the borders, so no star is cut where the sky repeats.
      const [x, y, size] = [10 + next() * 730, 10 + next() * 980, 1 + next() ** 3 * 3.4]
      context.fillStyle = ['#4a5aa8', '#7f8fd6', '#c9d4ff'][star % 3]!
      context.beginPath()
      context.arc(x, y, size, 0, 7)
      context.fill()
    }
    return canvas.toDataURL().split(',')[1]!
  },
  tip_bg() {
    const canvas = Object.assign(document.createElement('canvas'), { width: 564, height: 562 })
    const context = canvas.getContext('2d')!
    const glow = context.createRadialGradient(282, 281, 40, 282, 281, 280)
    glow.addColorStop(0, 'rgb(255 214 92 / 90%)')
    glow.addColorStop(1, 'rgb(255 214 92 / 0%)')
    context.fillStyle = glow
    for (let ray = 0; ray < 12; ray++) {
      // A ray starts every 30 degrees and is 15 wide: ray 1 runs from 30 to 45. The path begins at
      // the centre, so filling it gives a wedge.
      const angle = (ray * Math.PI) / 6
      context.beginPath()
      context.moveTo(282, 281)
      context.arc(282, 281, 280, angle, angle + Math.PI / 12)
      context.fill()
    }
    return canvas.toDataURL().split(',')[1]!
  },
}

/** Smooths away the grain and leaves a palette of colours. */
function save(name: string, png: string): void {
  // The colours are smoothed without the transparency, which is taken from the second copy and
  // merged back unchanged, so outlines stay as drawn.
  const smooth =
    'format=rgba,split[a][b];[a]format=gbrp,nlmeans=s=3:p=5:r=9[c];[b]alphaextract[d];[c][d]alphamerge'
  const input = Buffer.from(png, 'base64')
  const output = ['-c:v', 'png', '-f', 'image2pipe', '-']
  const smoothed = execFileSync(
    'ffmpeg',
    ['-loglevel', 'error', '-i', '-', '-filter_complex', smooth, ...output],
    { input, maxBuffer: 1e8 },
  )
  const packed = execFileSync('pngquant', ['--strip', '--speed', '1', '96', '-'], {
    input: smoothed,
    maxBuffer: 1e8,
  })
  // Reached only when both tools succeeded, since `execFileSync` throws on a failure; until then
  // an earlier file stays as it was.
  writeFileSync(`${folder}${name}.png`, packed)
}

mkdirSync(folder, { recursive: true })
const wanted = process.argv.slice(2)
const page = await openPage()
for (const name of [...Object.keys(flat), ...Object.keys(pieces)]) {
  if (wanted.length && !wanted.includes(name)) continue
  const draw = flat[name]
  save(name, draw ? await page.evaluate(draw) : await render(page, rendered(pieces[name]!)))
  console.log(name)
}
await page.context().browser()!.close()
