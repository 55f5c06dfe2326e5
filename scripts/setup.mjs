// Sets up what is missing, so that the other commands work on a fresh checkout.
import { execFileSync, execSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'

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
  return names.some((name) => {
    try {
      execFileSync('sh', ['-c', `command -v ${name}`])
      return true
    } catch {
      return false
    }
  })
}
