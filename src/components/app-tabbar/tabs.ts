import type { MessageKey } from '@/locale/locale'

/** A tab of a shell's bar. */
export interface TabBarItem {
  key: string
  labelKey: MessageKey
  icon: string
  /** "app" for the app's own icons, otherwise those of the control kit. */
  font?: string
  size?: string
}

const kitTab = (
  key: 'home' | 'video' | 'message' | 'mine' | 'goods' | 'order',
  icon: string,
): TabBarItem => ({
  key,
  labelKey: `tabbar.${key}`,
  icon,
  font: 'nuv',
  size: 'md',
})

export const BUYER_TABS: readonly TabBarItem[] = [
  kitTab('home', 'home'),
  kitTab('video', 'video-camera'),
  kitTab('message', 'message'),
  { key: 'cart', labelKey: 'tabbar.cart', icon: 'cart', font: 'app', size: 'sm' },
  kitTab('mine', 'user'),
]

export const MERCHANT_TABS: readonly TabBarItem[] = [
  kitTab('home', 'home'),
  kitTab('goods', 'archive'),
  kitTab('message', 'message'),
  kitTab('order', 'ordered-list'),
  kitTab('mine', 'user'),
]
