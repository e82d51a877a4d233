import { createConversation } from './conversation';
import { messageControls } from './controls';
import { seedMessages } from './seed';
import { createMessages } from './world';

export const messages = { world: createMessages, seed: seedMessages, controls: messageControls };
export const conversation = { world: createConversation };
