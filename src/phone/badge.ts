// The number on the app's icon; many phones show only a dot.

interface Badge {
  /** 0 takes it away. */
  show(count: number): Promise<void>;
}

export const badge: Badge = {
  async show(count) {
    // Browsers without it still show the app's notifications.
    if ('setAppBadge' in navigator) await navigator.setAppBadge(count);
  },
};
