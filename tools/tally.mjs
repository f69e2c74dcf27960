// Closes a CI run with one line over all its test runs. A file that broke before its first test counts as one failure.
import { readdirSync, readFileSync } from 'node:fs'

const [folder] = process.argv.slice(2)
let passed = 0
let failed = 0

for (const report of readdirSync(folder)) {
  const run = JSON.parse(readFileSync(`${folder}/${report}`, 'utf8'))
  passed += run.numPassedTests
  failed +=
    run.numFailedTests +
    run.testResults.filter((file) => file.status === 'failed' && !file.assertionResults.length).length
}

console.log(`${passed} passed, ${failed} failed`)
if (failed || !passed) process.exitCode = 1
