// The root view: the open pages, and above them the message bar and the hint of a silent phone.
import { useEffect } from 'react';
import { Pages } from '../ui/pages/Pages';
import { MessageBar } from '../ui/pages/MessageBar';
import { loadLater } from '../ui/pages/load-later';
import { takeLongTaps } from '../ui/pages/long-tap';
import { ignoreSecondTaps } from '../ui/pages/second-tap';

const SilentHint = loadLater(async () => (await import('../ui/pages/SilentHint')).SilentHint);

export function App({ painted }: { painted: () => void }) {
  useEffect(() => {
    document.getElementById('splash')?.remove();
    painted();
  }, [painted]);
  useEffect(ignoreSecondTaps, []);
  useEffect(takeLongTaps, []);
  return (
    <>
      <Pages />
      <SilentHint />
      <MessageBar />
    </>
  );
}
