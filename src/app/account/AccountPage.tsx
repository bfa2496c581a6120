/*
 * Draws the account settings as a set of tabbed views. The end of the address chooses the first
 * view, and from then on `show` moves between them without touching the address. A view joins
 * `opened` when it is first chosen and is merely hidden afterwards, so what it holds isn't lost.
 * All opened views get the same `head`, which carries the tabs.
 */
import { type ReactNode, useState } from 'react';
import { type HeadProps, Page } from '@/components/Page';
import { PageTabs } from '@/components/PageTabs';
import { Section } from '@/components/Section';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { BindingView } from '@/user/BindingView';
import { NotificationView } from '@/user/NotificationView';
import { UserBaseInfoView } from '@/user/UserBaseInfoView';
import { PasswordChangeForm } from '../signin/PasswordChangeForm';
import styles from './account.module.css';

interface View {
  title: readonly [chinese: string, english: string];
  draw: (head: HeadProps) => ReactNode;
}

/** Views whose controls are there already, though nothing follows from them yet. */
const idle = (view: ReactNode) => (head: HeadProps) => (
  <Page {...head}>
    <Section>
      <p className={styles.hint}>{trStr('以下设置尚未启用，更改暂不生效。', 'These settings have no effect yet.')}</p>
      {view}
    </Section>
  </Page>
);

/** By the end of their address. */
const VIEWS: Readonly<Record<string, View>> = {
  base: { title: ['个人信息', 'My data'], draw: (head) => <UserBaseInfoView head={head} /> },
  security: { title: ['修改密码', 'Password'], draw: (head) => <SecurityView head={head} /> },
  binding: { title: ['账号绑定', 'Bindings'], draw: idle(<BindingView />) },
  notification: { title: ['消息通知', 'Notifications'], draw: idle(<NotificationView />) },
};

const FIRST = 'base';

/** The account settings of the signed-in user. What is typed in one view stays while another one is open. */
export default function AccountPage({ location }: ScreenProps) {
  // The address counts only on the first render: `/App/auth/Account/settings/security` begins with
  // `security`.
  const [open, setOpen] = useState(location.pathname.split('/').at(-1) ?? FIRST);
  const [opened, setOpened] = useState([open]);
  const show = (key: string) => {
    setOpen(key);
    // New keys go to the end and none goes in twice, since React tells the views apart by them.
    setOpened((before) => (before.includes(key) ? before : [...before, key]));
  };
  const tabs = Object.entries(VIEWS).map(([key, { title }]) => ({ key, text: trStr(...title) }));
  const head = {
    name: trStr('账户设置', 'Account settings'),
    parts: <PageTabs tabs={tabs} open={open} onOpen={show} />,
  };
  // A key that isn't in `VIEWS` leaves its place empty.
  return opened.map((key) => (
    <div key={key} hidden={key !== open} className={styles.view}>
      {VIEWS[key]?.draw(head)}
    </div>
  ));
}

function SecurityView({ head }: { head: HeadProps }) {
  // Serves as the form's key: when the form calls `setSelfState`, 0 becomes 1 and React mounts a
  // fresh form.
  const [changes, count] = useState(0);
  return (
    <Page {...head}>
      <Section>
        <div className={styles.password}>
          <PasswordChangeForm key={changes} isSignedIn setSelfState={() => count(changes + 1)} />
        </div>
      </Section>
    </Page>
  );
}
