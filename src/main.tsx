// The page's door: draws the first screen as soon as it can, and starts everything else behind it.
import { createRoot } from 'react-dom/client';
import { start } from './app/start';
import './ui/base.css';

await start();
const { App } = await import('./app/App');
createRoot(document.getElementById('root')!).render(<App />);
