interface BadgeNavigator {
  setAppBadge?: (count: number) => Promise<void>
}

/** Shows a number at the icon of an installed app; 0 takes it away. */
export function setIconBadge(count: number): void {
  void (navigator as BadgeNavigator).setAppBadge?.(count).catch(() => {})
}
