/*
 * Generates sample videos, a sound, a live stream, photos and a PDF from nothing but formulas,
 * texts and a few existing pictures. `video`, `sound` and `photo` each describe a synthetic source
 * and hand it to `ffmpeg`, while `film` calls the program itself because it has several inputs.
 * `handbook` prints a page from the browser instead. The calls at the end run one after another,
 * and `film` needs five JPEGs in the folder beforehand, which `scripts/pictures.ts` renders.
 */
import { execFileSync } from 'node:child_process'
import { mkdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { chromium } from '@playwright/test'
import { chromiumPath } from './chromium'

/**
 * Makes the media of the demo back end, which are kept in the repository. Needs ffmpeg and a Chinese
 * font: `apt-get install ffmpeg fonts-noto-cjk`, then `npx tsx scripts/media.ts`.
 */
const folder = fileURLToPath(new URL('../demo/media/', import.meta.url))

/** `options` holds no spaces but those between its words. */
function ffmpeg(source: string, options: string, file: string, filter?: string) {
  // The filter stays one argument and is never split, because its texts and font name hold spaces.
  // No shell is involved, so quotes inside it are read by ffmpeg itself.
  const filters = filter ? ['-vf', filter] : []
  const input = ['-y', '-loglevel', 'error', '-f', 'lavfi', '-i', source]
  const output = [...options.split(' '), '-map_metadata', '-1', folder + file]
  execFileSync('ffmpeg', [...input, ...filters, ...output])
}

const LENGTH = 60
const FONT = 'font=Noto Sans CJK SC:fontcolor=white'

/** A lesson with a running clock, so that a position can be read off the picture. */
function video(width: number, height: number, label: string, quality: number, file: string) {
  // Text sizes follow the height, so both qualities look alike: a share of 0.11 gives 30 pixels at
  // 270 and 59 at 540.
  const size = (share: number) => Math.round(height * share)
  // TypeScript halves the backslashes in the clock. Those left keep ffmpeg from taking the colons
  // as separators of options or arguments.
  const picture = [
    `drawtext=text='安全生产基础':${FONT}:fontsize=${size(0.11)}:x=(w-tw)/2:y=h*0.24`,
    `drawtext=text='%{pts\\:gmtime\\:0\\:%M\\\\\\:%S}':${FONT}:fontsize=${size(0.2)}:x=(w-tw)/2:y=h*0.42`,
    `drawtext=text='${label}':${FONT}:fontsize=${size(0.07)}:x=w*0.04:y=h*0.06`,
  ].join(',')
  // At 5 frames a second, `-g 25` puts a key frame at least every 5 seconds, which bounds the work
  // of a seek. `+faststart` moves the index to the front, so playback can begin before the whole
  // file has arrived.
  ffmpeg(
    `color=c=0x1f4e8c:s=${width}x${height}:r=5:d=${LENGTH}`,
    `-c:v libx264 -preset veryslow -crf ${quality} -g 25 -pix_fmt yuv420p -movflags +faststart`,
    file,
    picture,
  )
}

/** A slow scale, up and down. */
function sound() {
  const notes = [262, 294, 330, 349, 392, 440, 494, 523, 494, 440, 392, 349, 330, 294]
  // One term of the sum is non-zero at a time: at 15.3 seconds, 15 modulo 14 is 1, so 294 Hz
  // sounds.
  const pitch = notes
    .map((hertz, index) => `eq(mod(floor(t),${notes.length}),${index})*${hertz}`)
    .join('+')
  // Each note fades to about 0.14 of its strength within its second. Whole frequencies bring the
  // sine to zero at each full second, so the notes join without a jump.
  const tone = `0.4*sin(2*PI*(${pitch})*t)*exp(-2*mod(t,1))`
  ffmpeg(`aevalsrc='${tone}':s=16000:d=${LENGTH}`, '-c:a libmp3lame -b:a 16k', 'podcast.mp3')
}

function photo(width: number, height: number, colours: [string, string], file: string) {
  const source = `gradients=s=${width}x${height}:c0=${colours[0]}:c1=${colours[1]}:x0=0:y0=0:x1=${width}:y1=${height}:d=1:speed=0.00001`
  const text = `drawtext=text='${width} × ${height}':${FONT}:fontsize=${Math.min(width, height) / 6}:x=(w-tw)/2:y=(h-th)/2`
  ffmpeg(source, '-frames:v 1 -q:v 6', file, text)
}

/** Five pictures that come slowly closer, cut into parts of two seconds for a live stream. */
function film() {
  const scenes = ['microphone-2', 'chart-2', 'team-2', 'mountain-2', 'bulb-2']
  // Each picture lasts 4 seconds at 10 frames, so five make 20 seconds. The folder's path must
  // hold no spaces, as it is split along with the options here and in `output`.
  const inputs = scenes.flatMap((scene) =>
    `-loop 1 -framerate 10 -t 4 -i ${folder}${scene}.jpg`.split(' '),
  )
  // Every input frame gives one output frame, and the zoom grows from 1 to about 1.1 over 40 of
  // them. Enlarging first keeps the motion smooth, since the crop moves by whole pixels.
  const closer = `scale=1920:1080,zoompan=z='1+0.0025*on':x='(iw-iw/zoom)/2':y='(ih-ih/zoom)/2':d=1:s=480x270:fps=10,setsar=1`
  const moving = scenes.map((_, place) => `[${place}]${closer}[v${place}];`).join('')
  const joined = `${scenes.map((_, place) => `[v${place}]`).join('')}concat=n=${scenes.length}[film]`
  // A part can start only at a key frame. One exactly every 20 frames, with none added at scene
  // changes, matches the 2 seconds of `-hls_time`.
  const coding = '-c:v libx264 -preset veryslow -crf 30 -g 20 -keyint_min 20 -sc_threshold 0'
  const cutting = '-pix_fmt yuv420p -f hls -hls_time 2 -hls_list_size 0 -hls_flags single_file'
  const output = `${coding} ${cutting} -hls_segment_filename ${folder}live.mpegts ${folder}live.m3u8`
  const filters = ['-filter_complex', moving + joined, '-map', '[film]']
  execFileSync('ffmpeg', ['-y', '-loglevel', 'error', ...inputs, ...filters, ...output.split(' ')])
}

const chapters = [
  ['新员工入职手册', '欢迎加入青澜集团。本手册介绍公司的工作方式、安全要求和学习安排。'],
  ['第一章　工作时间', '标准工作时间为上午九点至下午六点，各部门可在此基础上安排弹性时间。'],
  ['第二章　安全生产', '进入车间前请穿戴好防护用品。发现隐患应立即停止作业，并向班组长报告。'],
  ['第三章　学习平台', '必修课程应在入职后三十天内完成。学习进度自动保存，可随时继续。'],
  ['第四章　常见问题', '遇到问题请先查阅知识库，也可以在问答社区向同事求助。'],
]

async function handbook() {
  const browser = await chromium.launch({ executablePath: chromiumPath() })
  const page = await browser.newPage()
  const sheets = chapters.map(
    ([title, text]) => `<section><h1>${title}</h1>${`<p>${text}</p>`.repeat(6)}</section>`,
  )
  const style = `section{break-after:page}body{font-family:'Noto Sans CJK SC'}h1{color:#1677ff;font:400 34px 'Noto Sans CJK SC'}p{font-size:20px;line-height:1.8}`
  await page.setContent(`<style>${style}</style><body>${sheets.join('')}`)
  const margin = { top: '2cm', bottom: '2cm', left: '2cm', right: '2cm' }
  await page.pdf({ path: `${folder}handbook.pdf`, format: 'A4', margin })
  await browser.close()
}

mkdirSync(folder, { recursive: true })
video(480, 270, '流畅', 32, 'lesson-sd.mp4')
video(960, 540, '高清', 37, 'lesson-hd.mp4')
sound()
film()
photo(1600, 320, ['0x1677ff', '0x9fd3ff'], 'banner.jpg')
photo(480, 1920, ['0x18a058', '0xd9f2c4'], 'poster.jpg')
photo(900, 900, ['0xd9730d', '0xffe0b3'], 'square.jpg')
photo(1200, 800, ['0x5b3cc4', '0xd8c9ff'], 'photo.jpg')
await handbook()
