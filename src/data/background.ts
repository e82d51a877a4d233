// Back-end access for workers, which have no session of their own: they take the token from the phone's store.
import { createHttp, initHttpClient, request } from './http';
import type { Http } from './http';
import { remembered } from './store/remembered';
import { done, json, often, post, put } from './operation';

/** A client of its own, signed for the stored driver; none when nobody is signed in. */
export async function backgroundHttp(): Promise<Http | undefined> {
  const user = await remembered.fetchUser();
  return user && initHttpClient(user.tokenSalt, createHttp());
}

/** Where the driver is, and which part of the app says so. */
export interface PositionReport {
  lieu: { latitude: number; longitude: number; nom: ''; headingAccuracy: number };
  type?: string;
}
export const positionUpdate = often(post('/update-position/without-token', json<PositionReport>(), done));

const internetAccess = often(put('/marquer-internet-access', done));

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
