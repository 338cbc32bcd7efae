import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

const SRC = join(import.meta.dirname, '../src')

let known

/** All that a stylesheet, a template or a script sets. */
function knownVariables() {
  if (known) return known
  known = new Set()
  const isSet = /(?<![\w-])--[a-z][\w-]*(?=['"]?\s*:|['"],)/g
  for (const name of readdirSync(SRC, { recursive: true })) {
    if (!/\.(vue|css|ts)$/.test(name)) continue
    for (const [variable] of readFileSync(join(SRC, name), 'utf8').matchAll(isSet))
      known.add(variable)
  }
  return known
}

/** A browser passes over a declaration with a variable that nobody sets, and says nothing. */
export const cssVariables = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const { sourceCode } = context
    return {
      Program() {
        for (const { index, 1: variable } of sourceCode.text.matchAll(
          /var\(\s*(--[\w-]+)\s*[,)]/g,
        )) {
          if (knownVariables().has(variable)) continue
          context.report({
            loc: sourceCode.getLocFromIndex(index),
            message: `Nothing sets ${variable}: src/tokens.css has the colours, sizes and times.`,
          })
        }
      },
    }
  },
}

/** Lets rules that read only the text see a stylesheet. */
export const cssParser = {
  // Its cache is kept by them.
  meta: { name: 'css-text', version: '1' },
  parseForESLint(text) {
    const lines = text.split('\n')
    const end = { line: lines.length, column: lines.at(-1).length }
    const loc = { start: { line: 1, column: 0 }, end }
    const range = [0, text.length]
    return { ast: { type: 'Program', body: [], comments: [], tokens: [], loc, range } }
  },
}
