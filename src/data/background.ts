// Back-end access for workers, which have no session of their own: they take the token from the phone's store.
import { createHttp, initHttpClient, request } from './http';
import type { Http } from './http';
import { kept } from './kept';
import { done, put } from './operation';

/** A client of its own, signed for the stored driver; none when nobody is signed in. */
export async function backgroundHttp(): Promise<Http | undefined> {
  const user = await kept.fetchUser();
  return user && initHttpClient(user.tokenSalt, createHttp());
}

export const internetAccess = put('/marquer-internet-access', done);

/** Tells the back end that this phone is reachable; never fails. */
export async function markUserAsInternet(): Promise<void> {
  try {
    const http = await backgroundHttp();
    if (http) await request(internetAccess, [], http);
    else console.info('Nobody is signed in: internet access is not reported.');
  } catch (error) {
    console.warn(`Internet access is not reported. ${String(error)}`);
  }
}
