// The root view: the open pages, and above them the message bar and the hint of a silent phone.
import { useEffect } from 'react';
import { Pages } from '../ui/pages/Pages';
import { MessageBar } from '../ui/pages/MessageBar';
import { ignoreSecondTaps } from '../ui/pages/second-tap';
import { SilentHint } from '../ui/pages/SilentHint';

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
