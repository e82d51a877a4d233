// Finds the addresses of the services' names.
import { lookup } from 'node:dns/promises';
import { setTimeout as wait } from 'node:timers/promises';

const questions = new Map();
const addresses = new Map();

/**
 * The system looks up two names at a time, and a dead one takes it ten seconds. So that dead services hold up no other,
 * each name is asked for once at a time, and one that was found before is hardly waited for.
 */
export async function findAddresses(name) {
  const question =
    questions.get(name) ??
    lookup(name, { all: true })
      .then(found => addresses.set(name, found))
      .finally(() => questions.delete(name));
  questions.set(name, question);
  if (addresses.has(name)) await Promise.race([question, wait(100)]).catch(() => undefined);
  else await question;
  return addresses.get(name);
}
