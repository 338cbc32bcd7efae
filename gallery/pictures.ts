/** The address at which the local backend draws a car, as "suv" in "2f5d8a" from "front34" in the "street". */
export const carPicture = (
  body: string,
  colour: string,
  view = 'front34',
  scene = 'studio-dark',
): string => `/files/drawn/car/${body}/${colour}/1/${view}/${scene}.svg`

/** One car from all sides. */
export const carPictures = ['front34', 'side', 'rear34', 'interior', 'wheel', 'boot'].map((view) =>
  carPicture('suv', '8a9098', view),
)
