import type { Component } from 'vue'

const modules = import.meta.glob<{ default: Component }>('./sections/*.vue')

/** One file a control or component; the file's name is what the address and the contents call it. */
export const sections = new Map(
  Object.entries(modules).map(([file, load]) => [file.replace(/^.*\/|\.vue$/g, ''), load]),
)
