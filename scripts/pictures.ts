/*
 * Lists every picture of the demo and the guide as data, then renders and saves them one by one.
 * The tables for covers, banners, guide pages and portraits are flattened into `pictures`, each
 * entry carrying its scene, size, colours and camera numbers. The loop passes an entry to `render`
 * and the resulting PNG to `save`, which writes a JPEG. All share one browser page, opened before
 * the loop and closed after it.
 */
import { execFileSync } from 'node:child_process'
import { mkdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { type Rendered, openPage, render } from './pictures/render.ts'

/**
 * Renders the pictures of the guide, and the covers, banners and portraits of the demo, which are all
 * kept in the repository. Needs
 * ffmpeg; takes half an hour without a graphics card: `npx tsx scripts/pictures.ts [name…]`.
 */
const path = (file: string) => fileURLToPath(new URL(file, import.meta.url))
const demo = path('../demo/media/')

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
/**
 * `satisfies` keeps the literal keys, so this is the union of the palette names and a misspelt one
 * in the tables below fails the type check.
 */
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

/**
 * The key becomes the file name. The scene must also be a key of `covers`, because its scale is
 * looked up there; the same holds for `guide`.
 */
const banners: Record<string, [scene: string, Palette]> = {
  'banner-digital': ['laptop', 'night'],
  'banner-leaders': ['mountain', 'brick'],
  'banner-safety': ['shield', 'forest'],
  'banner-report': ['trophy', 'night'],
  'banner-gifts': ['trophy', 'brick'],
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
/**
 * Places in `people` counted from zero, while file names count from one: 6 is `person-7`.
 */
const withGlasses = [6, 8, 12, 19, 21]

/**
 * Without a `folder`, `save` writes to the demo's media.
 */
interface Picture extends Rendered {
  name: string
  folder?: string
}

/**
 * Each cover scene gives two files: `books-1` in sky and `books-2` in mint. Portraits choose by
 * index: the first takes palette 1 (coral), skin 0 and hair 2. The steps run through eight
 * palettes, three skins and four hairs, so no combination returns within the 24 people. The order
 * of the colours matters, as `render` reads skin and hair from the fifth and sixth places.
 */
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
    // This banner is lower than the others, so its scene grows less: the trophy's 0.9 becomes
    // 0.945 here but 1.098 in `banner-gifts`.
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

/** Smooths away the grain that is left and packs the picture. */
function save({ name, folder = demo }: Picture, png: string) {
  // Filter and quality are output options and must stand between the input and the file name to
  // apply to the JPEG.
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

// Creates the demo's folder alone; the one of the guide has to exist.
mkdirSync(demo, { recursive: true })
const wanted = process.argv.slice(2)
const page = await openPage()
// Each picture is on disk before the next begins, so an interrupted run keeps what it finished and
// can be continued by names.
for (const picture of pictures) {
  // Names must match in full: `books` selects nothing, `books-1` one cover. Unknown names are
  // passed over silently.
  if (wanted.length && !wanted.includes(picture.name)) continue
  save(picture, await render(page, picture))
  console.log(picture.name)
}
// An open browser would keep the script from ending.
await page.context().browser()!.close()
