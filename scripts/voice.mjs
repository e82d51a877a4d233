// Signs the channels of calls, with a certificate that no phone has.
import rtc from 'agora-token/src/RtcTokenBuilder.js';
import { services } from './services.mjs';

const { RtcTokenBuilder, Role } = rtc;
const { VOICE_APP_ID: id, VOICE_CERTIFICATE: certificate } = process.env;
const { address } = services.find(({ path }) => path === '/api');

/** The driver's session decides: whoever the back end knows may open a channel for the next five minutes. */
export async function signVoice(request, response, refuse) {
  if (!id || !certificate || !address) return refuse(503, 'Ce service n’est pas configuré.');
  const channel = new URL(request.url, 'http://localhost').searchParams.get('channel') ?? '';
  if (!/^[\w-]{1,63}$/.test(channel)) return refuse(400, 'Cet appel n’a pas de nom.');
  const { authorization = '' } = request.headers;
  const options = { headers: { authorization }, redirect: 'error', signal: AbortSignal.timeout(10_000) };
  const reply = await fetch(`${address}/me`, options);
  if (!reply.ok) {
    await reply.body?.cancel();
    return refuse(reply.status < 500 ? 401 : 502, 'Reconnectez-vous.');
  }
  // A maintenance page knows everybody.
  const account = await reply.json();
  if (!Number.isInteger(account?.id)) throw new TypeError('This is no account.');
  const end = Math.floor(Date.now() / 1000) + 300;
  // 0 is anybody: both sides join with the same token.
  const token = RtcTokenBuilder.buildTokenWithUid(id, certificate, channel, 0, Role.PUBLISHER, end);
  response.writeHead(200, { 'Content-Type': 'application/json', 'Cache-Control': 'no-store' });
  response.end(JSON.stringify({ token }));
}
