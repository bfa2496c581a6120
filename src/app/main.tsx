import { createRoot } from 'react-dom/client';
import { store } from '@/core/store';
import { Root } from './Root';
import './pageFunctions';

/** For pages and scripts that stand outside the application. */
Object.assign(window, { application: { store } });

// Older versions kept pages in a cache of their own, which would go on serving them.
navigator.serviceWorker
  ?.getRegistrations()
  .then((workers) => Promise.all(workers.map((worker) => worker.unregister())))
  .catch((error) => console.error('serviceWorker unregister error', error));

createRoot(document.getElementById('root') as HTMLElement).render(<Root />);
