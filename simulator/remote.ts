// The simulator's calls over HTTP, with the types of the calls themselves: `simulator.rides.request({ … })`.
import type { Calls } from './calls';

type Remote<T> = {
  [name in keyof T]: T[name] extends (...given: infer Given) => infer Result
    ? (...given: Given) => Promise<Awaited<Result>>
    : Remote<T[name]>;
};
export type Simulator = Remote<Calls>;

/** `address` is the web server's, with its last slash. */
export function connect(address: string, name = ''): Simulator {
  async function call(given: unknown) {
    const reply = await fetch(`${address}simulator/calls${name}`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(given ?? {}),
    });
    const result = await reply.json();
    if (!reply.ok) throw new Error(result.message);
    return result;
  }
  return new Proxy(call, { get: (_, next: string) => connect(address, `${name}/${next}`) }) as unknown as Simulator;
}
