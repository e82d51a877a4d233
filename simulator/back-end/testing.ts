// What the tests of the back end share: one with a clock of its own, and a signed-in driver who calls it.
import { createDocuments } from '../documents/documents';
import { createBackEnd } from './back-end';

/** A Wednesday noon. */
export const NOON = new Date(2026, 2, 11, 12).getTime();

export function startBackEnd(now = NOON) {
  const clock = { now };
  const codes: string[] = [];
  const pushes: { user: number; data: { type_alert: string; data: string } }[] = [];
  const documents = createDocuments();
  const backEnd = createBackEnd({
    documents,
    push: (user, data) => pushes.push({ user, data }),
    code: (_, code) => codes.push(code),
    now: () => clock.now,
  });

  async function call(
    method: string,
    path: string,
    body?: unknown,
    token = '',
  ): Promise<{ status: number; body: any }> {
    const reply = await backEnd.fetch(
      new Request(`http://localhost/api${path}`, {
        method,
        headers: { Authorization: `Bearer ${token}` },
        body: body instanceof FormData ? body : body === undefined ? undefined : JSON.stringify(body),
      }),
    );
    const text = await reply.text();
    const json = reply.headers.get('Content-Type')?.includes('json');
    return { status: reply.status, body: json ? JSON.parse(text) : text || undefined };
  }
  /** Signs a seeded driver in; gives his account and his way to call. */
  async function signIn(phone = '0161000001', password = 'demo1234') {
    const { body: user } = await call('POST', '/auth/login/zentaxi', {
      username: phone,
      indicatifTel: '+229',
      password,
    });
    const signed = (method: string, path: string, body?: unknown) => call(method, path, body, user.tokenSalt);
    return { user, call: signed };
  }
  return { ...backEnd, documents, clock, codes, pushes, call, signIn };
}
