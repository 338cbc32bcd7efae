import { appendFileSync, readFileSync } from 'node:fs'

/** What the app brings as fonts and pictures. The packages of its code are found by Vite. */
const DRAWN_FROM = {
  '@discordapp/twemoji':
    'The emoji pictures are drawn from its graphics, which are under CC BY 4.0: https://creativecommons.org/licenses/by/4.0/',
  'twemoji-colr-font':
    'The emoji font is this one, with keycaps and joined emoji that browsers find.',
  '@phosphor-icons/core': 'The icons are made from its drawings.',
}

/** Adds the notices that fonts and pictures ask for. */
export function addNotices(file) {
  for (const [name, use] of Object.entries(DRAWN_FROM)) {
    const read = (part) => readFileSync(`node_modules/${name}/${part}`, 'utf8')
    const { version, license } = JSON.parse(read('package.json'))
    appendFileSync(file, `\n## ${name} - ${version} (${license})\n\n${use}\n\n${read('LICENSE')}`)
  }
}
