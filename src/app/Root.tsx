import { App, ConfigProvider } from 'antd';
import enUS from 'antd/locale/en_US';
import zhCN from 'antd/locale/zh_CN';
// The calendars take the names of days and months from here.
import 'dayjs/locale/zh-cn';
import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { Provider } from 'react-redux';
import { later } from '@/components/later';
import { themeOf } from '@/components/theme';
import { usePhone, useTouch } from '@/core/device';
import { useLanguage } from '@/core/language';
import { installNotices } from '@/core/notices';
import { sessionValue } from '@/core/request';
import { usePageLocation } from '@/core/routing/location';
import { dispatch, store, useStore } from '@/core/store';
import './dialogs';
import { DrawRoute } from './DrawRoute';
import { otherPlaceThan, standsAlone, startTabs } from './frame/tabs';
import { itemsFrom } from './items';
import { isSameKey, titleOf } from './models/menuTabs';
import { RouteLoading } from './RouteLoading';
import { ScreenBoundary } from './ScreenBoundary';
import './models/settings';
import './kit.css';
import { restoreSession } from '@/user';
import { withTimeToRead } from './timeToRead';

const loadBackOffice = () => import('./frame/BackOffice');
const BackOffice = later(loadBackOffice, RouteLoading);
// Whoever has a session comes there next, so it loads while the page asks who that is.
if (sessionValue('currentToken')) void loadBackOffice().catch(() => undefined);

/** A file `rootItem.tsx` in any folder puts its default export beside whatever is shown, as the re-login dialog is. */
const RootItems = itemsFrom(import.meta.glob('/src/**/rootItem.tsx'));

export const Root = () => (
  <Provider store={store}>
    <Kit>
      <ScreenBoundary tryAgain={() => window.location.reload()}>
        <Screens />
      </ScreenBoundary>
    </Kit>
  </Provider>
);

/** The kit in the language and the colour of the page. */
function Kit({ children }: { children: ReactNode }) {
  const themeColor = useStore(({ settings }) => settings.primaryColor);
  const isPhone = usePhone();
  const isTouched = useTouch();
  const theme = useMemo(() => themeOf({ themeColor, isTouched, isPhone }), [themeColor, isTouched, isPhone]);
  const language = useLanguage();
  const locale = language === 'en-US' ? enUS : zhCN;
  useEffect(() => {
    document.documentElement.lang = language;
  }, [language]);
  useEffect(() => {
    // The kit for phones draws its sheets beside the page, where the theme's values don't reach.
    document.documentElement.style.setProperty('--adm-color-primary', String(theme.token?.colorPrimary));
  }, [theme]);
  return (
    <ConfigProvider locale={locale} theme={theme} button={BUTTON}>
      <App message={NOTICES}>{children}</App>
    </ConfigProvider>
  );
}

/** The kit would part two Chinese characters on a button. */
const BUTTON = { autoInsertSpace: false };

/** Notices stand in the header. */
const NOTICES = { top: 3 };

function Screens() {
  installNotices(withTimeToRead(App.useApp()));
  const [isReady, setReady] = useState(false);
  const title = useStore(({ settings, menuTabs: { opendMenus, activeKey } }) => {
    const tab = opendMenus.find(({ id }) => isSameKey(id, activeKey));
    return tab ? `${titleOf(tab)} - ${settings.title}` : settings.title;
  });
  useEffect(() => {
    document.title = title;
  }, [title]);
  useEffect(() => {
    void dispatch({ type: 'settings/getSetting' });
    // Who is signed in decides what may be drawn.
    void restoreSession().then(() => {
      startTabs();
      setReady(true);
    });
  }, []);
  return isReady ? <CurrentScreen /> : <Starting />;
}

/** What the page shows before its scripts run (main.html) goes on until the first screen can come. */
const Starting = () => (
  <div className="starting" role="progressbar" aria-label="Loading">
    <i />
    <i />
    <i />
    <i />
  </div>
);

/** The back office stays while its tabs are open, also behind a screen that stands alone. */
function CurrentScreen() {
  const location = usePageLocation();
  const hasTabs = useStore(({ menuTabs }) => menuTabs.opendMenus.length > 0);
  const isSignedIn = useStore(({ user }) => Boolean(user.currentUser.id));
  const isAlone = !isSignedIn || standsAlone(location);
  return (
    <>
      {isSignedIn && (hasTabs || !isAlone) && <BackOffice isBehind={isAlone} />}
      {isAlone && !otherPlaceThan(location) && <DrawRoute location={location} />}
      <RootItems />
    </>
  );
}
