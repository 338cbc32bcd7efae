import type { DropdownOption } from '@/components/filter-dropdown/dropdown-option'

type Options = readonly DropdownOption[]

const contains = (one: string, other: string) => one.includes(other) || other.includes(one)
const onlyOf = <T>(found: readonly T[]) => (found.length === 1 ? found[0] : undefined)

/** The option that a text of another service means: the same words, else more or fewer of them. */
export function matchOptionByLabel(options: Options, text: string): DropdownOption | undefined {
  if (!text) return undefined
  const same = options.find(({ label }) => label === text)
  if (same || text.length === 1) return same
  return options.find(({ label }) => label && contains(label, text))
}

/** A model's name may begin with its year: "2023款 Max". */
function splitModelName(name: string) {
  const [, year = '', rest = name] = /^(\d+)款\s*(.*)$/.exec(name) ?? []
  return { year, rest }
}

/** The model of that name, with a year that is written otherwise or not at all, as long as there is only one. */
export function matchModelOption(options: Options, name: string): DropdownOption | undefined {
  const same = options.find(({ label }) => label === name)
  const { year, rest } = splitModelName(name)
  if (same || !rest) return same
  const models = options.map((option) => ({ option, ...splitModelName(option.label) }))
  const namesakes = models.filter((model) => model.rest === rest)
  const found =
    (year && namesakes.find((model) => model.year === year)) ||
    (namesakes.length > 0
      ? onlyOf(namesakes)
      : onlyOf(models.filter((model) => model.rest && contains(model.rest, rest))))
  return found?.option
}
