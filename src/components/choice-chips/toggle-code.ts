/** Takes a code out of a list, or puts it at the end. */
export const toggleCode = <Code>(codes: readonly Code[], code: Code): Code[] =>
  codes.includes(code) ? codes.filter((other) => other !== code) : [...codes, code]
