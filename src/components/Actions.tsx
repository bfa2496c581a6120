import { EllipsisOutlined, PlusOutlined } from '@ant-design/icons';
import { Button, type ButtonProps } from 'antd';
import { type ReactNode, useState } from 'react';
import { usePhone } from '@/core/device';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import styles from './actions.module.css';
import { BusyButton } from './BusyButton';
import { later } from './later';

export interface Action {
  /** What stands on the button. */
  text: string;
  /** While what it returns is unsettled the button is busy; a rejection is told. */
  onClick: () => unknown;
  /** The one that leads on is filled and stands last; a refusal is red text, apart from the others. */
  kind?: 'main' | 'refusal';
  /** Makes a quiet action of it on a phone, an icon with a word. At a desk only the main one shows its icon. */
  icon?: ReactNode;
  /** The main action comes later than another step: on a phone it is only outlined until then. */
  isEarly?: boolean;
  disabled?: boolean;
}

/** What can be done with a page, a record or a task: in the head of a list, in the foot of a record. */
export function Actions({ actions }: { actions: readonly Action[] }) {
  const isPhone = usePhone();
  const [isMoreOpen, openMore] = useState(false);
  const inOrder = actions.toSorted((one, other) => rank(one) - rank(other));
  const shown = isPhone ? fitting(inOrder) : inOrder;
  const more = inOrder.filter((action) => !shown.includes(action));
  const draw = ({ text, kind, icon, isEarly, ...button }: Action) => (
    <BusyButton
      key={text}
      {...look(kind, isPhone && Boolean(isEarly))}
      className={kind === 'main' ? styles.main : icon ? QUIET : undefined}
      icon={icon}
      {...button}
    >
      {text}
    </BusyButton>
  );
  return (
    <ActionRow>
      {shown.filter(({ kind }) => kind !== 'main').map(draw)}
      {more.length > 0 && (
        <Button className={QUIET} icon={<EllipsisOutlined />} onClick={() => openMore(true)}>
          {trStr('更多', 'More')}
        </Button>
      )}
      {shown.filter(({ kind }) => kind === 'main').map(draw)}
      {more.length > 0 && <ActionsSheet items={menuItems(more)} isOpen={isMoreOpen} onClose={() => openMore(false)} />}
    </ActionRow>
  );
}

const ActionsSheet = later(() => import('./ActionsSheet'));

/** In pixels: what a row of buttons has on a phone, what the main one keeps of it, and what "更多" takes. */
const ROW = 358;
const MAIN = 104;
const MORE = 40;

/** Those that have room beside the main ones; the first stay. */
function fitting(actions: readonly Action[]): readonly Action[] {
  const others = actions.filter(({ kind }) => kind !== 'main');
  const room = ROW - (actions.length - others.length) * MAIN;
  const ends = others.map((_, at) => others.slice(0, at + 1).reduce((sum, action) => sum + widthOf(action), 0));
  if ((ends.at(-1) ?? 0) <= room) return actions;
  return actions.filter((action) => action.kind === 'main' || (ends[others.indexOf(action)] ?? 0) <= room - MORE);
}

/** A quiet action is as wide as its longest word, with the gap beside it; others have 16 px letters and edges. */
function widthOf({ text, icon }: Action): number {
  const lengthOf = (word: string) => [...word].reduce((sum, letter) => sum + (letter > '\u2E80' ? 1 : 0.55), 0);
  const longest = Math.max(...text.split(' ').map(lengthOf));
  return icon ? Math.max(32, longest * 14 + 4) + 8 : longest * 16 + 26;
}

/** What adds a record to a list. */
export const adding = (onClick: Action['onClick']): Action => ({
  text: trStr('新增', 'Add'),
  kind: 'main',
  icon: <PlusOutlined />,
  onClick,
});

const rank = ({ kind }: Action) => (kind === 'main' ? 2 : kind === 'refusal' ? 0 : 1);

function look(kind: Action['kind'], isOutlined: boolean): ButtonProps {
  if (kind === 'refusal') return { color: 'danger', variant: 'text' };
  return kind === 'main' ? { color: 'primary', variant: isOutlined ? 'outlined' : 'solid' } : {};
}

/** The same as the entries of a menu. */
export const menuItems = (actions: readonly Action[]) =>
  actions.map(({ text, kind, onClick, disabled }) => ({
    key: text,
    label: text,
    disabled,
    danger: kind === 'refusal',
    onClick: () => void (async () => onClick())().catch(tellFailure),
  }));

/** The row alone, for buttons that an engine draws. */
export const ActionRow = ({ children }: { children: ReactNode }) => <div className={styles.actions}>{children}</div>;

/** The class of a button that is an icon with a word on a phone. */
export const QUIET = styles.quiet;
