import { createRoot } from 'react-dom/client';
import { RequestFailure, tellFailure } from '@/core/request';
import { store } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { Root } from './Root';
import './pageFunctions';

/** For pages and scripts that stand outside the application. */
Object.assign(window, { application: { store } });

// Older versions kept pages in a cache of their own, which would go on serving them.
navigator.serviceWorker
  ?.getRegistrations()
  .then((workers) => Promise.all(workers.map((worker) => worker.unregister())))
  .catch((error) => console.error('serviceWorker unregister error', error));

// What a button needs may come when it is pressed. Without it the user hears this, not the browser's own words.
window.addEventListener('vite:preloadError', ({ payload }) => {
  payload.message = trStr(
    '此功能未能加载，请检查网络后重试；如系统刚刚更新，请刷新页面。',
    'This could not be loaded. Please check your network and try again; if the system has just been updated, reload the page.',
  );
});

// Whoever forgets to listen to a call doesn't keep its failure from the user.
window.addEventListener('unhandledrejection', ({ reason }) => {
  if (reason instanceof RequestFailure) tellFailure(reason);
});

createRoot(document.getElementById('root') as HTMLElement).render(<Root />);
