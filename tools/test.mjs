// Everything that has to hold before a change is done; what failed is printed last.
import { spawn } from 'node:child_process'

const checks = {
  format: 'prettier --check --log-level warn .',
  lint: 'npm run --silent lint',
  types: 'npm run --silent types',
  unit: 'vitest run --project unit',
}
// these go by the clock, as people do: beside the others a slow machine would come too late for them
const journeys = { journeys: 'vitest run --project journeys' }

function run([name, command]) {
  const start = Date.now()
  return new Promise((done) => {
    const check = spawn(command, { shell: true, stdio: ['ignore', 'pipe', 'pipe'] })
    let output = ''
    for (const stream of [check.stdout, check.stderr]) stream.setEncoding('utf8').on('data', (text) => (output += text))
    check.on('close', (code) => {
      console.log(`${code === 0 ? '✓' : '✗'} ${name} (${((Date.now() - start) / 1000).toFixed(1)} s)`)
      done({ name, output, failed: code !== 0 })
    })
  })
}

const results = []
for (const group of [checks, journeys]) results.push(...(await Promise.all(Object.entries(group).map(run))))
for (const { name, output } of results.sort((a, b) => a.failed - b.failed)) {
  if (output.trim()) console.log(`\n── ${name}\n${output.trimEnd()}`)
}
process.exitCode = results.some((result) => result.failed) ? 1 : 0
