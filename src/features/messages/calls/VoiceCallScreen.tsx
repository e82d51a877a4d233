// Somebody calls the driver.
import type { ScreenProps } from '../../../ui/pages/Pages';
import { CallFrame } from './CallFrame';

export default ({ page }: ScreenProps<'VoiceCallScreen'>) => <CallFrame page={page} isIncoming />;
