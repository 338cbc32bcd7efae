/** A button of an empty display; its key comes back with the tap. */
export interface EmptyStateAction {
  key: string
  text: string
  /** Outlined without it. */
  primary?: boolean
}

export interface EmptyStateIcon {
  icon: string
  font: string
}

const kit = (icon: string): EmptyStateIcon => ({ icon, font: 'nuv' })
const app = (icon: string): EmptyStateIcon => ({ icon, font: 'app' })

/** What an empty list of each kind shows. */
export const EMPTY_STATE_SCENE_ICONS: Readonly<Record<string, EmptyStateIcon>> = {
  order: kit('ordered-list'),
  comment: kit('no-comment'),
  message: kit('no-message'),
  cart: app('cart'),
  favorite: kit('no-collection'),
  address: kit('location'),
  search: kit('no-result'),
  product: kit('no-product'),
  member: kit('user-group'),
  logistics: app('truck'),
  vehicle: app('car'),
  video: kit('file-video'),
  generic: kit('no-content'),
  dealer: kit('store'),
  rank: app('trophy'),
}

export const EMPTY_STATE_DEFAULT_ICON = kit('no-content')

/** The icon asked for by name, else that of the scene. */
export function emptyStateIcon(scene = '', icon = '', font = ''): EmptyStateIcon {
  if (icon) return { icon, font: font || 'nuv' }
  return EMPTY_STATE_SCENE_ICONS[scene] ?? EMPTY_STATE_DEFAULT_ICON
}
