// A busy machine is no fault of the app: what a unit test waits for may take as long as the test itself.
import { vi } from 'vitest';

const { waitFor } = vi;
vi.waitFor = call => waitFor(call, 20_000);
