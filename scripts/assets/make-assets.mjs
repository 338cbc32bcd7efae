/** Makes the fonts and pictures that are drawn from registry packages. */
export async function makeAssets() {}
