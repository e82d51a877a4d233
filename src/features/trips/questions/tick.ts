import { vibration } from '../../../phone/vibration';

/** A short buzz under the finger: the choice was taken. */
export const tick = (): void => vibration.start([12]);
