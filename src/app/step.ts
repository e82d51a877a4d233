// One step of the start: a failing one is reported, and holds none of the others back.

export async function step(name: string, run: () => unknown): Promise<void> {
  try {
    await run();
  } catch (error) {
    reportError(new Error(`The app starts without ${name}`, { cause: error }));
  }
}
