/*
 * Greets the user by name and time of day, shows the date, and offers the menu as one card for
 * each top entry. Each card lists the entries that `linksOf` picks out of its tree, and a click
 * hands the entry to `openEntry`. The footer takes its text and style from the system profile.
 */
import { Card, Typography } from 'antd';
import ImageIconDisplay from '@/components/ImageIconDisplay';
import { now } from '@/core/clock';
import { useTexts } from '@/core/language';
import { getMenuData, type MenuData } from '@/core/menu';
import { useStore } from '@/core/store';
import { systemProfile } from '@/core/systemProfile';
import { flatTree } from '@/core/trees';
import { isEnglish, trStr } from '@/core/utilsI18n';
import styles from './indexPage.module.css';
import { openEntry } from './menuTab';
import { HOME_PATHS } from './models/menuTabs';

/** The first screen after signing in: a greeting, and the user's menu at hand. */
export default function IndexPage() {
  useTexts();
  const { currentUser, userMenuTree } = useStore(({ user }) => user);
  // The links are worked out before drawing because the filter below drops groups that have none,
  // which would otherwise leave empty cards.
  const groups = getMenuData(userMenuTree).map((entry) => ({ ...entry, links: linksOf(entry) }));
  // The full style includes the weekday; the British locale puts the day before the month.
  const today = now()
    .toDate()
    .toLocaleDateString(isEnglish() ? 'en-GB' : 'zh-CN', { dateStyle: 'full' });
  return (
    <div className={styles.page}>
      <Typography.Title level={4}>
        {greeting(now().hour())}
        {trStr('，', ', ')}
        {currentUser.name}
      </Typography.Title>
      <Typography.Text type="secondary">{today}</Typography.Text>
      <div className={styles.groups}>
        {groups
          .filter(({ links }) => links.length)
          .map(({ id, name, icon, links }) => (
            <Card
              key={id}
              size="small"
              title={
                <>
                  {icon && <ImageIconDisplay type={icon} className={styles.icon} />} {trStr(name)}
                </>
              }
            >
              <div className={styles.links}>
                {links.map((link) => (
                  <button type="button" key={link.id} onClick={() => openEntry(link)}>
                    {trStr(link.name)}
                  </button>
                ))}
              </div>
            </Card>
          ))}
      </div>
      <footer style={FOOTER}>
        {systemProfile.copyright} · {systemProfile.servicePhoneNo}
      </footer>
    </div>
  );
}

/**
 * Read once, when the module loads; the component uses it only while drawing, so it may stand
 * below.
 */
const FOOTER = {
  color: systemProfile.copyrightColor,
  fontSize: systemProfile.copyrightFontSize,
  fontFamily: systemProfile.copyrightFontFamily,
};

/**
 * Keeps entries that have a path and no children, so folders are left out even if they have a path
 * of their own. Home paths are dropped because they would lead back here. The search starts from
 * the group itself, not from its children.
 */
const linksOf = (group: MenuData) =>
  flatTree([group]).filter(({ path, children }) => path && !children?.length && !HOME_PATHS.includes(path));

/**
 * Takes the hour from 0 to 23. Each limit belongs to the later greeting: 11 is morning, 12 and 17
 * are afternoon, 18 is evening. The hours after midnight count as morning.
 */
function greeting(hour: number): string {
  if (hour < 12) return trStr('早上好', 'Good morning');
  return hour < 18 ? trStr('下午好', 'Good afternoon') : trStr('晚上好', 'Good evening');
}
