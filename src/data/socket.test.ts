// Tests that a ride is announced once or never, with a real server.
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { Server } from 'socket.io';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { settings } from '../lib/settings';
import { initSocket, joinCourse } from './socket';
import type { RideSocket } from './socket';

let server: Server;
let socket: RideSocket;
let received: unknown[];

beforeEach(async () => {
  const http = createServer();
  await new Promise<void>(resolve => http.listen(0, '127.0.0.1', resolve));
  server = new Server(http);
  received = [];
  server.on('connection', client => client.onAny((...event) => received.push(event)));
  settings.socketAddress = `http://127.0.0.1:${(http.address() as AddressInfo).port}`;
  socket = initSocket();
  await connected();
});
afterEach(async () => {
  socket.disconnect();
  await server.close();
});

const connected = () => vi.waitFor(() => expect(socket.connected).toBe(true));

test('while connected, each ride is announced once', async () => {
  joinCourse(socket, 7, 12);
  await vi.waitFor(() => expect(received).toEqual([['join-course', { user: 7, courseId: 12 }]]));
});

test('after a goodbye from the server the connection comes back, without what was said meanwhile', async () => {
  server.disconnectSockets();
  await vi.waitFor(() => expect(socket.connected).toBe(false));
  joinCourse(socket, 7, 12);
  await connected();
  joinCourse(socket, 7, 13);
  await vi.waitFor(() => expect(received).toEqual([['join-course', { user: 7, courseId: 13 }]]));
});

test('a ride accepted on a connection that died while the phone slept is not announced later', async () => {
  socket.io.reconnectionDelay(10);
  const now = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 3_600_000);
  const cut = new Promise(resolve => socket.once('disconnect', resolve));
  joinCourse(socket, 7, 12);
  now.mockRestore();
  await cut;
  await connected();
  joinCourse(socket, 7, 13);
  await vi.waitFor(() => expect(received).toEqual([['join-course', { user: 7, courseId: 13 }]]));
});
