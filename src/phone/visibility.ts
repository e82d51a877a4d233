// Whether the driver sees the app. Becoming visible again is what a phone calls "resumed".

interface Visibility {
  visible(): boolean;
  watch(listener: (visible: boolean) => void): () => void;
}

export const visibility: Visibility = {
  visible: () => document.visibilityState === 'visible',
  watch(listener) {
    const tell = () => listener(visibility.visible());
    document.addEventListener('visibilitychange', tell);
    return () => document.removeEventListener('visibilitychange', tell);
  },
};
