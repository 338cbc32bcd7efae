/*
 * Draws an avatar as SVG text: initials, or a plain head and shoulders when the name yields none,
 * over a gradient with two faint circles. Colour and rotation come from a generator seeded with
 * the seed, or else the name, so that a person keeps the same picture.
 */
import { linear, mix, prefix, random } from './svg.js'

/**
 * A person's or firm's avatar: initials on a quiet colour.
 * @param {{name?: string, seed?: string|number, size?: number}} options
 */
export function avatarPicture({ name = '', seed = name, size = 160 } = {}) {
  const rnd = random(seed + 'face')
  const tones = [
    '#4b5a6e',
    '#6a5548',
    '#4d6658',
    '#6b4b57',
    '#56507a',
    '#3f6470',
    '#6d6242',
    '#5b5f68',
  ]
  const c = tones[Math.floor(rnd() * tones.length)]
  const id = prefix(['face', name, seed])
  // Characters with a meaning in markup are dropped, since the text goes into the SVG as it is.
  const words = String(name)
    .replace(/[<>&"'«»„“”]/g, '')
    .trim()
    .split(/[\s·._-]+/)
    .filter(Boolean)
  const first = words[0] || ''
  const cjk = /[\u3040-\u30ff\u3400-\u9fff\uac00-\ud7af]/.test(first)
  // The first word's script decides: in Chinese, Japanese or Korean, four characters give the
  // first two and three give one. Otherwise 'north-sea trading' gives NS.
  const text = cjk
    ? [...first].slice(0, first.length > 3 ? 2 : 1).join('')
    : words
        .slice(0, 2)
        .map((w) => [...w][0].toUpperCase())
        .join('')
  // Drawn after the colour: a further draw in between would turn the circles of existing avatars.
  const turn = Math.floor(rnd() * 360)
  const mark = text
    ? `<text x="80" y="${text.length > 1 ? 101 : 104}" text-anchor="middle" font-family="Inter,'Helvetica Neue',Arial,'Noto Sans CJK SC',sans-serif" font-weight="600" font-size="${text.length > 1 ? 60 : 70}" fill="#fff" fill-opacity=".94">${text}</text>`
    : `<circle cx="80" cy="64" r="25" fill="#fff" fill-opacity=".85"/><path d="M30 138a50 42 0 0 1 100 0z" fill="#fff" fill-opacity=".85"/>`
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 160 160" width="${size}" height="${size}"><defs>${linear(
      id,
      [0, 0, 120, 160],
      [
        [0, mix(c, '#ffffff', 0.16)],
        [1, mix(c, '#0c0d10', 0.3)],
      ],
    )}</defs>` +
    `<path d="M0 0H160V160H0z" fill="url(#${id})"/><g transform="rotate(${turn} 80 80)" fill="#fff" fill-opacity=".055"><circle cx="150" cy="80" r="74"/><circle cx="172" cy="80" r="62"/></g>${mark}</svg>`
  )
}
