// The map library's worker. The page starts it with its first files: later the phone is busy with the screen.
import url from 'maplibre-gl/dist/maplibre-gl-worker.mjs?url';

const ahead = globalThis as { mapWorker?: Worker };

/** The built library takes its worker from here. */
export async function workerFactory(): Promise<Worker> {
  const worker = ahead.mapWorker ?? new Worker(url, { type: 'module' });
  delete ahead.mapWorker;
  return worker;
}
