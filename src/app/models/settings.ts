/** How the client looks. The address of the page may override the look, and keeps what was changed. */
import { message } from '@/core/notices';
import { defineModel } from '@/core/store';
import { systemProfile } from '@/core/systemProfile';
import { trStr } from '@/core/utilsI18n';

interface DisplaySettings {
  navTheme: string;
  primaryColor: string;
  layout: string;
  contentWidth: string;
  /** Header and side bar hold the tabs and the menu, and stay in place whatever these two say. */
  fixedHeader: boolean | string;
  fixSiderbar: boolean | string;
  autoHideHeader: boolean | string;
  colorWeak: boolean | string;
  leasingDebug: boolean;
  menu: { locale: boolean; disableLocal: boolean };
  title: string;
  backendIp: string;
  pwa: boolean;
  iconfontUrl: string;
  /** Whether the side menu is folded; never written into the address. */
  collapse?: boolean;
}

export const defaultSettings: DisplaySettings = {
  navTheme: 'light',
  primaryColor: '#009999',
  layout: 'sidemenu',
  contentWidth: 'Fluid',
  fixedHeader: false,
  autoHideHeader: false,
  fixSiderbar: true,
  colorWeak: false,
  leasingDebug: false,
  menu: { locale: false, disableLocal: true },
  title: systemProfile.systemName,
  backendIp: systemProfile.backendIp,
  pwa: false,
  iconfontUrl: '',
};

/** What a link may set. The other settings lead to servers and scripts, which nobody must choose by a link. */
const LOOK = [
  'navTheme',
  'primaryColor',
  'layout',
  'contentWidth',
  'fixedHeader',
  'autoHideHeader',
  'fixSiderbar',
  'colorWeak',
] as const satisfies readonly (keyof DisplaySettings)[];

declare module '@/core/store' {
  interface Models {
    settings: {
      state: DisplaySettings;
      reducers: { save: Partial<DisplaySettings> };
      effects: {
        /** Takes the look over from the address. */
        getSetting(): DisplaySettings;
        /** Changes settings and writes their look into the address. */
        changeSetting(changes: Partial<DisplaySettings>): DisplaySettings;
      };
    };
  }
}

export default defineModel('settings', {
  state: defaultSettings,
  keepAtSignOut: true,
  reducers: { save: (state, changes) => ({ ...state, ...changes }) },
  effects: {
    getSetting(_, { dispatch, own }) {
      const overrides = lookFrom(new URLSearchParams(window.location.search));
      const before = own();
      dispatch({ type: 'settings/save', payload: overrides });
      showTheme(before, overrides);
      showColorWeak(overrides.colorWeak);
      return own();
    },

    changeSetting(changes, { dispatch, own }) {
      const before = own();
      // The history entry keeps its state, by which "back" finds the tab.
      window.history.replaceState(window.history.state, 'setting', addressWith(changes));
      dispatch({ type: 'settings/save', payload: changes });
      showTheme(before, changes);
      showColorWeak(changes.colorWeak);
      if (changes.contentWidth && changes.contentWidth !== before.contentWidth) {
        window.dispatchEvent(new Event('resize'));
      }
      return own();
    },
  },
});

function lookFrom(query: URLSearchParams): Partial<DisplaySettings> {
  const given = LOOK.flatMap((key) => {
    const value = query.get(key);
    if (value === null || (key === 'primaryColor' && !/^#[0-9a-f]{6}$/i.test(value))) return [];
    return [[key, value === '1' ? true : value]];
  });
  return Object.fromEntries(given) as Partial<DisplaySettings>;
}

function addressWith(changes: Partial<DisplaySettings>): string {
  const url = new URL(window.location.href);
  for (const key of Object.keys(defaultSettings)) url.searchParams.delete(key);
  for (const key of LOOK) {
    const value = changes[key] === true ? 1 : changes[key];
    if (value !== undefined && value !== defaultSettings[key]) url.searchParams.set(key, String(value));
  }
  return url.href;
}

/** The kit recolours itself with the next drawing; the message stands until that is done. */
function showTheme(before: DisplaySettings, { primaryColor }: Partial<DisplaySettings>): void {
  if (!primaryColor || primaryColor === before.primaryColor) return;
  const close = message.loading(trStr('正在切换主题！', 'Switching the theme!'), 0);
  requestAnimationFrame(() => setTimeout(() => close?.()));
}

const showColorWeak = (isOn: unknown) => {
  const root = document.getElementById('root');
  if (root) root.className = isOn ? 'colorWeak' : '';
};
