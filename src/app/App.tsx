// The root view: the open pages, and the message bar above them.
import { useEffect } from 'react';
import { Pages } from '../ui/frame';
import { MessageBar } from '../ui/MessageBar';

export function App({ painted }: { painted: () => void }) {
  useEffect(() => {
    document.getElementById('splash')?.remove();
    painted();
  }, [painted]);
  return (
    <>
      <Pages />
      <MessageBar />
    </>
  );
}
