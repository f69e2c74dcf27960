// The JavaScript that a phone loads before it can draw the first screen: the entry and what it imports statically.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { gzipSync } from 'node:zlib'
import { buildSkeleton } from '../bench/skeleton/build.mjs'

/** Gzipped bytes of the scripts that `index.html` of a built app names. */
export function firstScreenBytes(folder) {
  const html = readFileSync(join(folder, 'index.html'), 'utf8')
  const scripts = [...html.matchAll(/(?:src|href)="([^"]+\.js)"/g)].map(([, address]) => address)
  if (!scripts.length) throw new Error(`${folder}/index.html loads no script`)
  return scripts.reduce((sum, script) => sum + gzipSync(readFileSync(join(folder, script))).length, 0)
}

if (import.meta.url === pathToFileURL(process.argv[1]).href) {
  await buildSkeleton('.cache/skeleton')
  const limit = Math.min(100_000, 2 * firstScreenBytes('.cache/skeleton'))
  const bytes = firstScreenBytes('dist')
  console.log(
    `First screen: ${(bytes / 1000).toFixed(1)} KB of JavaScript, gzipped (at most ${(limit / 1000).toFixed(1)} KB)`,
  )
  if (bytes > limit) process.exitCode = 1
}
