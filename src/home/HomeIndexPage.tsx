/*
 * Puts the home page together from the user's tasks and a set of panels. The role codes of the
 * signed-in user pick the panels for the main column, while those at the side are the same for
 * everyone. Names are turned into components only when drawn, each inside a boundary of its own.
 */
import { Page } from '@/components/Page';
import { PartBoundary } from '@/components/PartBoundary';
import { now } from '@/core/clock';
import { usePhone } from '@/core/device';
import { useTexts } from '@/core/language';
import { useStore } from '@/core/store';
import { systemProfile } from '@/core/systemProfile';
import { isEnglish, trStr } from '@/core/utilsI18n';
import styles from './home.module.css';
import { homePanel } from './panels/found';
import { Tasks } from './panels/Tasks';
import { ASIDE, homeRowOf } from './panels/table';

/** What needs the user now: the own tasks first, then what the roles look after. */
export default function HomeIndexPage() {
  useTexts();
  const isPhone = usePhone();
  const { currentUser, userRole } = useStore(({ user }) => user);
  const { panels } = homeRowOf(userRole.map(({ code }) => code));
  // The date comes from the shared clock and is written out in full in the user's language; the
  // page shows it only off the phone.
  const today = now()
    .toDate()
    .toLocaleDateString(isEnglish() ? 'en-GB' : 'zh-CN', { dateStyle: 'full' });
  return (
    <Page
      name={!isPhone && `${greeting(now().hour())}${trStr('，', ', ')}${currentUser.name}`}
      beside={!isPhone && today}
      aside={<Panels names={ASIDE} />}
      foot={
        <footer className={styles.foot}>
          {systemProfile.copyright} · {systemProfile.servicePhoneNo}
        </footer>
      }
    >
      <PartBoundary>
        <Tasks />
      </PartBoundary>
      <Panels names={panels} />
    </Page>
  );
}

/**
 * A name without a panel draws nothing, so a table may list names that homePanel doesn't find.
 */
const Panels = ({ names }: { names: readonly string[] }) =>
  names.map((name) => {
    const Panel = homePanel(name);
    return (
      Panel && (
        <PartBoundary key={name}>
          <Panel />
        </PartBoundary>
      )
    );
  });

/**
 * Hours run from 0 to 23: up to 11 it is morning, from 12 to 17 afternoon, from 18 evening.
 */
function greeting(hour: number): string {
  if (hour < 12) return trStr('早上好', 'Good morning');
  return hour < 18 ? trStr('下午好', 'Good afternoon') : trStr('晚上好', 'Good evening');
}
