// Whether the phone has a network at all; an open network may still lead nowhere.

interface Connectivity {
  online(): boolean;
  watch(listener: (online: boolean) => void): () => void;
}

export const connectivity: Connectivity = {
  // A context that cannot tell counts as connected.
  online: () => globalThis.navigator?.onLine !== false,
  watch(listener) {
    const tell = () => listener(connectivity.online());
    addEventListener('online', tell);
    addEventListener('offline', tell);
    return () => {
      removeEventListener('online', tell);
      removeEventListener('offline', tell);
    };
  },
};
