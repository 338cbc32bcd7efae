const questions = new Set<() => boolean>()

/** Has a page kept while this says that it holds what was typed and not sent, until the returned function is called. */
export function keepWhile(isUnsaved: () => boolean): () => void {
  questions.add(isUnsaved)
  return () => questions.delete(isUnsaved)
}

/** Whether an open page must not be closed with others. */
export const isAnythingUnsaved = () => [...questions].some((isUnsaved) => isUnsaved())
