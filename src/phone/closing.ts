// The app's page goes away: closed, reloaded, or ended by the phone. Only a request that outlives it still gets out.

interface Closing {
  watch(listener: () => void): () => void;
  /** Posts a last word; it may arrive twice. */
  send(address: string, body: string): void;
}

export const closing: Closing = {
  watch(listener) {
    addEventListener('pagehide', listener);
    return () => removeEventListener('pagehide', listener);
  },
  send(address, body) {
    // As a plain text it needs no question before it, for which there would be no time.
    void fetch(address, { method: 'POST', body, keepalive: true }).catch(() => undefined);
    // A busy service worker may drop a request of a page that has gone, and not what it was asked to send itself.
    navigator.serviceWorker?.controller?.postMessage({ send: { address, body } });
  },
};
