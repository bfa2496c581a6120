import { App, ConfigProvider } from 'antd';
import enUS from 'antd/locale/en_US';
import zhCN from 'antd/locale/zh_CN';
import { useSyncExternalStore } from 'react';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { installNotices } from '@/core/notices';
import { currentLocation, onNavigation } from '@/core/routing/navigation';
import { store } from '@/core/store';
import { isEnglish } from '@/core/utilsI18n';
import { DrawRoute } from './DrawRoute';

// What areas offer to the layers below them: helper namespaces and helpers for stored expressions.
import.meta.glob('/src/**/offers.ts', { eager: true });

const useLocation = () => useSyncExternalStore(onNavigation, currentLocation);

function Screens() {
  installNotices(App.useApp());
  return <DrawRoute location={useLocation()} />;
}

createRoot(document.getElementById('root') as HTMLElement).render(
  <Provider store={store}>
    <ConfigProvider theme={{ token: { colorPrimary: '#009999' } }} locale={isEnglish() ? enUS : zhCN}>
      <App>
        <Screens />
      </App>
    </ConfigProvider>
  </Provider>,
);
