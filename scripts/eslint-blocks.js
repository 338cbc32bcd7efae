import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative } from 'node:path'

const ROOT = join(import.meta.dirname, '..')

/**
 * The blocks that a file defines: those with which its selectors begin. What follows in a selector may belong to others,
 * which look different there.
 */
function blocksOf(text) {
  const blocks = new Map()
  // Blanks keep the places.
  const css = text
    .replace(/<(script|template).*<\/\1>|\/\*.*?\*\/|\((?:[^()]|\([^()]*\))*\)/gs, (part) =>
      ' '.repeat(part.length),
    )
    .replace(/<style[^>]*>/g, (tag) => ';'.padStart(tag.length))
  const begins = /(?<=(?:^|[{};,])\s*)\.([a-z][\w-]*?)(?=__|--|[^\w-])(?=[^{};]*\{)/g
  for (const { index, 1: block } of css.matchAll(begins)) {
    if (!blocks.has(block)) blocks.set(block, index)
  }
  return blocks
}

let folders

/** The folders in which each block is defined. */
function foldersOf(block) {
  if (!folders) {
    folders = new Map()
    for (const name of readdirSync(join(ROOT, 'src'), { recursive: true })) {
      if (!/\.(vue|css)$/.test(name)) continue
      const file = join(ROOT, 'src', name)
      for (const own of blocksOf(readFileSync(file, 'utf8')).keys()) {
        folders.set(own, (folders.get(own) ?? new Set()).add(dirname(file)))
      }
    }
  }
  return [...(folders.get(block) ?? [])]
}

/** Styles hold for the whole app, so a block has one place. */
export const blocks = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const { sourceCode } = context
    return {
      Program() {
        for (const [block, index] of blocksOf(sourceCode.text)) {
          const others = foldersOf(block).filter((folder) => folder !== dirname(context.filename))
          if (others.length === 0) continue
          context.report({
            loc: sourceCode.getLocFromIndex(index),
            message: `The block "${block}" is also styled in ${relative(ROOT, others[0])}: name it after its subject.`,
          })
        }
      },
    }
  },
}
