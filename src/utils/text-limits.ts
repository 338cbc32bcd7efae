// How long the backend lets the texts be that people write, in UTF-16 units.

/** A person's name. */
export const LONGEST_NAME = 60
/** A company's name, or any other line. */
export const LONGEST_LINE = 255
/** A message, a post or a comment below it. */
export const LONGEST_TEXT = 20_000
/** A message to the platform, which leaves room for the car that it is about. */
export const LONGEST_ENQUIRY = LONGEST_TEXT - 1000
/** What a car or a service is like, or what is wrong with an order. */
export const LONGEST_DESCRIPTION = 5000
/** A comment on a car. */
export const LONGEST_CAR_COMMENT = 1000
/** An answer to one, before which "@name " may stand: names have 60 at most. */
export const LONGEST_CAR_ANSWER = LONGEST_CAR_COMMENT - 62
export const LONGEST_LINK = 2000
/** Who has written to the platform, and where to answer. */
export const LONGEST_CONTACT = 200
