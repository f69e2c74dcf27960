import { resolve } from 'node:path'
import { runnerImport } from 'vite'

// Importing TypeScript, which Node 20 does not run, would otherwise turn the builds into development ones.
process.env.NODE_ENV = 'production'
const { module } = await runnerImport(resolve('bench/bench.ts'))
await module.run(process.argv.slice(2))
