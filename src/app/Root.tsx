import { App, ConfigProvider, type ThemeConfig } from 'antd';
import enUS from 'antd/locale/en_US';
import zhCN from 'antd/locale/zh_CN';
// The calendars take the names of days and months from here.
import 'dayjs/locale/zh-cn';
import { type ReactNode, useEffect, useState } from 'react';
import { Provider } from 'react-redux';
import { later } from '@/components/later';
import { useLanguage } from '@/core/language';
import { installNotices } from '@/core/notices';
import { sessionValue } from '@/core/request';
import { usePageLocation } from '@/core/routing/location';
import { dispatch, store, useStore } from '@/core/store';
import { DrawRoute } from './DrawRoute';
import { otherPlaceThan, standsAlone, startTabs } from './frame/tabs';
import { itemsFrom } from './items';
import { RouteLoading } from './RouteLoading';
import { ScreenBoundary } from './ScreenBoundary';
import './models/settings';
import './kit.css';
import { restoreSession } from '@/user';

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
  const primaryColor = useStore(({ settings }) => settings.primaryColor);
  const language = useLanguage();
  const locale = language === 'en-US' ? enUS : zhCN;
  useEffect(() => {
    document.documentElement.lang = language;
  }, [language]);
  return (
    <ConfigProvider locale={locale} theme={themeOf(primaryColor)}>
      <App>{children}</App>
    </ConfigProvider>
  );
}

const themeOf = (colorPrimary: string): ThemeConfig => ({
  token: {
    colorPrimary,
    colorInfo: colorPrimary,
    colorLink: colorPrimary,
    // The kit's own light shades of a dark teal are grey.
    colorPrimaryBg: tint(colorPrimary, 0.08),
    colorPrimaryBgHover: tint(colorPrimary, 0.14),
    colorInfoBg: tint(colorPrimary, 0.08),
    colorInfoBorder: tint(colorPrimary, 0.3),
    // The kit's own grey of labels and remarks is hard to read.
    colorTextTertiary: 'rgba(0, 0, 0, 0.6)',
    borderRadius: 4,
    // Whoever has asked the system for less motion gets dialogs and menus at once.
    motion: !window.matchMedia('(prefers-reduced-motion: reduce)').matches,
  },
  components: { Menu: { itemHeight: 36, subMenuItemBg: 'transparent' } },
});

/** That share of a colour "#rrggbb" on white. */
function tint(color: string, share: number): string {
  const channels = [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16));
  return `rgb(${channels.map((channel) => Math.round(255 - (255 - channel) * share)).join(', ')})`;
}

function Screens() {
  installNotices(App.useApp());
  const [isReady, setReady] = useState(false);
  const title = useStore(({ settings }) => settings.title);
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
