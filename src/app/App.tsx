// The root view: the open pages, and above them the message bar and the hint of a silent phone.
import { useEffect } from 'react';
import { Pages } from '../ui/frame';
import { MessageBar } from '../ui/MessageBar';
import { ignoreSecondTaps } from '../ui/second-tap';
import { SilentHint } from '../ui/SilentHint';

export function App({ painted }: { painted: () => void }) {
  useEffect(() => {
    document.getElementById('splash')?.remove();
    painted();
  }, [painted]);
  useEffect(ignoreSecondTaps, []);
  return (
    <>
      <Pages />
      <SilentHint />
      <MessageBar />
    </>
  );
}
