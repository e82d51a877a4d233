// The Socket.IO server: drivers say which accepted ride they have joined.
import type { Server as HttpServer } from 'node:http';
import { Server } from 'socket.io';
import type { Log } from './log';

interface Joined {
  user: number;
  courseId: number;
}

export type Socket = ReturnType<typeof createSocket>;

export function createSocket(log: Log) {
  const server = new Server({
    path: '/socket.io',
    transports: ['websocket'],
    serveClient: false,
    destroyUpgrade: false,
  });
  let joined: Joined[] = [];
  server.on('connection', socket => {
    socket.on('join-course', (ride: Joined) => {
      joined.push(ride);
      log.add('SOCKET', 'join-course')(200);
    });
  });
  return {
    attach: (httpServer: HttpServer) => void server.attach(httpServer),
    /** The rides joined since the last reset. */
    joined: () => joined,
    reset() {
      joined = [];
    },
    /** Cuts every connection; the drivers' phones come back by themselves. */
    hangUp: () => void server.disconnectSockets(true),
    /** For good; the web server itself stays. */
    close() {
      server.disconnectSockets(true);
      server.engine?.close();
    },
  };
}
