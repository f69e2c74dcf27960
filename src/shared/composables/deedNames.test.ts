import { readdirSync, readFileSync } from 'node:fs'
import ts from 'typescript'
import { expect, it } from 'vitest'

/** The names that a deed may have: `isNew ? ['newFile', id] : ['file', id]` has two. One that stands elsewhere is none. */
function namesOf(deed: ts.Node): string[] {
  if (ts.isConditionalExpression(deed)) return [...namesOf(deed.whenTrue), ...namesOf(deed.whenFalse)]
  const [name] = ts.isArrayLiteralExpression(deed) ? deed.elements : []
  if (name && ts.isStringLiteral(name)) return [name.text]
  return name && ts.isTemplateExpression(name) ? [name.head.text] : ['']
}

function deedsIn(script: string) {
  const names: string[] = []
  const read = (node: ts.Node) => {
    if (ts.isPropertyAssignment(node) && node.name.getText() === 'deed') names.push(...namesOf(node.initializer))
    if (ts.isShorthandPropertyAssignment(node) && node.name.text === 'deed') names.push('')
    ts.forEachChild(node, read)
  }
  read(ts.createSourceFile('', script, ts.ScriptTarget.Latest, true))
  return names
}

it('every deed has a name of its own, which stands where it is done: two with one name would be taken for tries of one', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((file) =>
    /(?<!\.test)\.(ts|vue)$/.test(file),
  )
  const named = files.flatMap((file) => {
    const text = readFileSync(`src/${file}`, 'utf8')
    if (!text.includes('useOnce')) return []
    const script = file.endsWith('.vue') ? text.replace(/.*?<script[^>]*>(.*?)<\/script>.*/s, '$1') : text
    return deedsIn(script).map((name) => ({ name, file }))
  })
  expect(named.length).toBeGreaterThan(0)
  const isTaken = ({ name }: { name: string }) => named.filter((one) => one.name === name).length > 1
  expect(named.filter((one) => !one.name || isTaken(one))).toEqual([])
})
