// Named ports on which the app's contexts (pages, worker, service worker) talk to each other.

interface Ports {
  /** Reaches every listener of this name, those of this context included; a stopped service worker hears nothing. */
  send(name: string, message: unknown): void;
  listen<T = unknown>(name: string, listener: (message: T) => void): () => void;
}

// A channel does not hear itself: one sends, others listen.
const senders = new Map<string, BroadcastChannel>();

export const ports: Ports = {
  send(name, message) {
    let channel = senders.get(name);
    if (!channel) senders.set(name, (channel = new BroadcastChannel(name)));
    channel.postMessage(message);
  },
  listen(name, listener) {
    const channel = new BroadcastChannel(name);
    channel.onmessage = event => listener(event.data);
    return () => channel.close();
  },
};
