/*
 * Shows the home screen, which on a phone is one of several views chosen by the `tab` of the
 * query. The location decides which view is open, and the buttons at the bottom only navigate, so
 * a choice comes back through the location. Views that have been opened stay mounted and are
 * merely hidden.
 */
import { HomeOutlined, ScheduleOutlined, SettingOutlined } from '@ant-design/icons';
import { type ComponentType, type ReactNode, useEffect, useRef, useState } from 'react';
import { later } from '@/components/later';
import { usePhone } from '@/core/device';
import { useTexts } from '@/core/language';
import { usePageLocation } from '@/core/routing/location';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { HOME_PATHS, PHONE_HOME } from '@/home/constants';
import HomeIndexPage from '@/home/HomeIndexPage';
import styles from './homePage.module.css';

interface View {
  /**
   * Spread into `trStr`, so the order matters.
   */
  text: readonly [chinese: string, english: string];
  icon: ReactNode;
  View: ComponentType;
}

const HOME = 'home';

/** What stands side by side on a phone. */
const VIEWS: Readonly<Record<string, View>> = {
  [HOME]: { text: ['首页', 'Home'], icon: <HomeOutlined />, View: HomeIndexPage },
  tasks: {
    text: ['任务', 'Tasks'],
    icon: <ScheduleOutlined />,
    View: later(() => import('@/workflow/lists/PhoneTasks')) as ComponentType,
  },
  settings: {
    text: ['设置', 'Settings'],
    icon: <SettingOutlined />,
    View: later(() => import('./account/PhoneSettings')),
  },
};

/** The first screen after signing in. It asks for nothing while a link has led to another one. */
export default function HomePage() {
  const { pathname, query } = usePageLocation();
  const isHere = HOME_PATHS.includes(pathname);
  // Undefined until a home path is first reached; until then nothing is drawn.
  const [open, setOpen] = useState<string>();
  // `?tab=tasks` gives "tasks"; a missing tab, or one that no view has, gives "home".
  const wanted = query.tab && query.tab in VIEWS ? query.tab : HOME;
  // Set while drawing, so React draws again at once with the new value; the comparison ends the
  // repetition. On another path the last view stays open, since the query there belongs to a
  // different screen.
  if (isHere && open !== wanted) setOpen(wanted);
  const isPhone = usePhone();
  if (!open) return null;
  return isPhone ? <PhoneViews open={open} /> : <HomeIndexPage />;
}

function PhoneViews({ open }: { open: string }) {
  useTexts();
  // Grows and never shrinks: starting at "home" and going to "tasks" gives ["home", "tasks"]. A
  // view is first mounted, and its code first needed, when its key is added here.
  const [opened, setOpened] = useState([open]);
  if (!opened.includes(open)) setOpened([...opened, open]);
  const views = useRef<HTMLDivElement>(null);
  // They share one place, which scrolls as a whole.
  useEffect(() => {
    // Without this, a view would open at the position to which the previous one was scrolled.
    if (open) views.current?.closest('[data-tab]')?.scrollTo(0, 0);
  }, [open]);
  return (
    <div ref={views} className={styles.phone}>
      {Object.entries(VIEWS).map(
        ([key, { View }]) =>
          opened.includes(key) && (
            <div key={key} hidden={key !== open} className={styles.view}>
              <View />
            </div>
          ),
      )}
      <nav>
        {Object.entries(VIEWS).map(([key, { text, icon }]) => (
          <button
            type="button"
            key={key}
            aria-current={key === open ? 'page' : undefined}
            onClick={() => navigate(PHONE_HOME, key === HOME ? undefined : { tab: key })}
          >
            {icon}
            {trStr(...text)}
          </button>
        ))}
      </nav>
    </div>
  );
}
