// The token that opens the channel of a call: our own server signs it, for drivers who are signed in.
import { settings } from '../lib/settings';
import { isObject } from '../records/codec';
import { http } from './http';

export async function getVoiceToken(channel: string): Promise<string> {
  const reply = await fetch(`${settings.voiceAddress}/token?channel=${encodeURIComponent(channel)}`, {
    headers: { Authorization: http.headers.Authorization ?? '' },
    cache: 'no-store',
    signal: AbortSignal.timeout(10_000),
  });
  const answer: unknown = reply.ok ? await reply.json() : undefined;
  if (!isObject(answer) || typeof answer.token !== 'string') throw new Error(`GET /voice/token: ${reply.status}`);
  return answer.token;
}
