// Sets up what is missing, so that the other commands work on a fresh checkout.
import { execFileSync, execSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'

const run = (command) => execSync(command, { stdio: ['ignore', 'inherit', 'inherit'] })

const installed = 'node_modules/.package-lock.json'
if (!existsSync(installed) || statSync(installed).mtimeMs < statSync('package-lock.json').mtimeMs) {
  run('npm ci --no-audit --no-fund --loglevel=error')
}

if (process.argv.includes('--browser') && !findsChromium()) {
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) {
    console.error('Browser tests need Chromium: install it, or set CHROMIUM to its path.')
    process.exit(1)
  }
  run('apt-get update -qq')
  run('DEBIAN_FRONTEND=noninteractive apt-get install -y -qq chromium fonts-noto-cjk > /dev/null')
}

function findsChromium() {
  if (process.env.CHROMIUM) return existsSync(process.env.CHROMIUM)
  try {
    execFileSync('sh', [
      '-c',
      'command -v chromium || command -v chromium-browser || command -v google-chrome',
    ])
    return true
  } catch {
    return false
  }
}
