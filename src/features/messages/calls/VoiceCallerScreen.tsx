// The driver calls somebody.
import type { ScreenProps } from '../../../ui/pages/Pages';
import { CallFrame } from './CallFrame';

export default ({ page }: ScreenProps<'VoiceCallerScreen'>) => <CallFrame page={page} />;
