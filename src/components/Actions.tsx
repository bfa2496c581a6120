import { PlusOutlined } from '@ant-design/icons';
import type { ButtonProps } from 'antd';
import type { ReactNode } from 'react';
import { usePhone } from '@/core/device';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import styles from './actions.module.css';
import { BusyButton } from './BusyButton';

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
  return (
    <ActionRow>
      {actions
        .toSorted((one, other) => rank(one) - rank(other))
        .map(({ text, kind, icon, isEarly, ...button }) => (
          <BusyButton
            key={text}
            {...look(kind, isPhone && Boolean(isEarly))}
            className={icon && kind !== 'main' ? QUIET : undefined}
            icon={icon}
            {...button}
          >
            {text}
          </BusyButton>
        ))}
    </ActionRow>
  );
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
