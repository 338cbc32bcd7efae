/** The name of the top category in a path such as "Market > Prices". */
export const categoryFromPath = (path: string): string => path.split('>')[0]!.trim()
