// The page's door: draws the first screen as soon as it can, and starts everything else behind it.
import { createRoot } from 'react-dom/client';
import './app/plain-state';
import { App } from './app/App';
import { start, startRest } from './app/start';
import './ui/base.css';
import { keepProportions } from './ui/pages/proportions';

keepProportions();

const isClosed = 'androidPackage' in globalThis && location.pathname === '/look';

// Not awaited here: what is loaded meanwhile imports from this very file once it is built, and would wait for it.
if (isClosed) void import('./app/look').then(({ look }) => look());
else void start().then(() => createRoot(document.getElementById('root')!).render(<App painted={startRest} />));
