// The app's page goes away: closed, reloaded, or ended by the phone. Only a request that outlives it still gets out.

export interface Closing {
  watch(listener: () => void): () => void;
}

export const closing: Closing = {
  watch(listener) {
    addEventListener('pagehide', listener);
    return () => removeEventListener('pagehide', listener);
  },
};
