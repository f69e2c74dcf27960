import { execFileSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium } from 'playwright-core'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']

function installed(): string | undefined {
  const named = process.env.CHROMIUM
  if (named) {
    if (runs(named)) return named
    // another one in its place would pass for it
    throw new Error(`CHROMIUM names ${named}, which does not answer --version.`)
  }
  const onPath = (process.env.PATH ?? '').split(delimiter).flatMap((folder) => names.map((name) => join(folder, name)))
  return [...onPath, chromium.executablePath()].find(runs)
}

// A download without the system's libraries beside it is there and does not start.
function runs(file: string): boolean {
  if (!existsSync(file)) return false
  // there it would open a window and never answer
  if (process.platform === 'win32') return file.endsWith('.exe')
  try {
    execFileSync(file, ['--version'], { stdio: 'ignore', timeout: 20_000 })
    return true
  } catch {
    return false
  }
}

// by its file, since Windows starts no `npx`
const installer = fileURLToPath(new URL('../node_modules/playwright-core/cli.js', import.meta.url))

function bring() {
  console.log('No Chromium here; installing one…')
  const run = (command: string, ...args: string[]) =>
    execFileSync(command, args, {
      stdio: ['ignore', 'pipe', 'pipe'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    })
  const isRoot = process.getuid?.() === 0
  try {
    run(process.execPath, installer, 'install', 'chromium')
  } catch (problem) {
    if (!isRoot) throw problem
  }
  if (!isRoot || !existsSync('/usr/bin/apt-get')) return
  run('apt-get', 'update')
  // without a Chinese font all texts have other widths
  const missing = installed() ? ['fonts-noto-cjk'] : ['chromium', 'fonts-noto-cjk']
  run('apt-get', 'install', '-y', '--no-install-recommends', ...missing)
}

/** Where this machine has Chromium; installs one where there is none. */
export function findChromium(): string {
  const found = installed() ?? (bring(), installed())
  if (!found) throw new Error('No Chromium here: install one, or name its program in the variable CHROMIUM.')
  return found
}

/** Runs once before all journeys, so that their workers do not each install a browser. */
export default function setup() {
  process.env.CHROMIUM = findChromium()
}
