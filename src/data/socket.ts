// The Socket.IO connection to the back end. Its one use is to say which accepted ride the driver has joined.
import { io } from 'socket.io-client';
import type { Socket } from 'socket.io-client';
import { settings } from '../lib/settings';

interface Sent {
  'join-course': (ride: { user: number; courseId: number }) => void;
}
export type RideSocket = Socket<Record<never, never>, Sent>;

/** Opens the connection, which then keeps itself up. */
export function initSocket(): RideSocket {
  const socket: RideSocket = io(settings.socketAddress, {
    path: '/socket.io',
    transports: ['websocket'],
    reconnectionDelay: 10_000,
    reconnectionDelayMax: 10_000,
    forceNew: true,
  });
  // After a refusal or a goodbye from the server the client would stay away for good.
  // While it is active it is connecting already, and a second greeting would make the server hang up.
  const comeBack = () => {
    if (!socket.active) setTimeout(() => socket.connect(), 1000);
  };
  return socket.on('disconnect', comeBack).on('connect_error', comeBack);
}

/** Tells the ride joined, now or never: what cannot go out at once is not sent later either. */
export function joinCourse(socket: RideSocket, user: number, courseId: number): void {
  if (!socket.connected) return;
  socket.emit('join-course', { user, courseId });
  // Right after the phone has slept, the client keeps what it is given for the next connection.
  socket.sendBuffer.length = 0;
}
