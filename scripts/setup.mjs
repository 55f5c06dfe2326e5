// Sets up what is missing, so that the other commands work on a fresh checkout.
import { execFileSync, execSync } from 'node:child_process'
import {
  existsSync,
  mkdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs'
import { brotliDecompressSync } from 'node:zlib'

const run = (command) => execSync(command, { stdio: ['ignore', 'inherit', 'inherit'] })

const installed = 'node_modules/.package-lock.json'
if (!existsSync(installed) || statSync(installed).mtimeMs < statSync('package-lock.json').mtimeMs) {
  run('npm ci --no-audit --no-fund --loglevel=error')
}

if (process.argv.includes('--browser')) {
  if (!finds('chromium-headless-shell')) install('chromium-headless-shell')
  if (!finds('chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome')) {
    install('chromium')
    if (!finds('chromium')) {
      console.error('Browser tests need Chromium: install it, or set CHROMIUM to its path.')
      process.exit(1)
    }
  }
}

if (process.argv.includes('--engines')) {
  const programs = ['WebKitWebDriver', 'xvfb-run', 'xauth']
  if (!programs.every(isThere))
    install('--no-install-recommends webkit2gtk-driver xvfb xauth libnss3')
  if (!programs.every(isThere)) {
    console.error(`These tests need ${programs.join(', ')}: install them.`)
    process.exit(1)
  }
  // Packages that hold a whole Chromium of their time. Nothing else may need them.
  fetchChromium(80, 'chrome-aws-lambda@2.1.1')
  fetchChromium(87, 'chrome-aws-lambda@5.4.0')
}

/** Only where nobody is asked for a password. Whoever needs the package looks whether it's there. */
function install(name) {
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) return
  const get = 'DEBIAN_FRONTEND=noninteractive apt-get -qq -o Acquire::http::Timeout=10'
  try {
    run(`${get} update && ${get} install -y ${name} fonts-noto-cjk > /dev/null`)
  } catch {
    console.warn(`${name} could not be installed.`)
  }
}

function finds(...names) {
  if (process.env.CHROMIUM) return existsSync(process.env.CHROMIUM)
  return names.some(isThere)
}

function isThere(name) {
  try {
    execFileSync('sh', ['-c', `command -v ${name}`])
    return true
  } catch {
    return false
  }
}

function fetchChromium(version, name) {
  const folder = `node_modules/.cache/chromium-${version}`
  if (existsSync(`${folder}/chromium`)) return
  rmSync(folder, { recursive: true, force: true })
  mkdirSync(folder, { recursive: true })
  run(`cd ${folder} && npm pack --silent ${name} > /dev/null && tar -xzf *.tgz && rm *.tgz`)
  const unpacked = brotliDecompressSync(readFileSync(`${folder}/package/bin/chromium.br`))
  rmSync(`${folder}/package`, { recursive: true })
  // Under its name only once it is whole.
  writeFileSync(`${folder}/part`, unpacked, { mode: 0o755 })
  renameSync(`${folder}/part`, `${folder}/chromium`)
}
