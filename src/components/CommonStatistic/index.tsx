/*
 * Draws a figure with its label and an optional icon as one button, which navigates to the detail
 * page with the label as description.
 */
import { AccountBookOutlined, DollarOutlined, MoneyCollectOutlined, ShopOutlined } from '@ant-design/icons';
import type { ReactNode } from 'react';
import { navigate } from '@/core/routing/navigation';
import styles from './commonStatistic.module.css';

/**
 * A name without an entry gives undefined, and the tile is then drawn without an icon.
 */
const PICTURES: Readonly<Record<string, ReactNode>> = {
  dollar: <DollarOutlined />,
  account: <AccountBookOutlined />,
  money: <MoneyCollectOutlined />,
  shop: <ShopOutlined />,
};

interface Props {
  /**
   * Also sent along as the description, so rewording a label changes what the detail page
   * receives.
   */
  text: string;
  /** The figure. */
  money: ReactNode;
  /** Behind it all. */
  color?: string;
  icon?: string;
}

/** A figure that leads to what it counts. */
export default function CommonStatistic({ text, money, color, icon = '' }: Props) {
  return (
    <button
      type="button"
      className={styles.tile}
      style={{ background: color }}
      onClick={() => navigate('/detailedInfo', { description: text })}
    >
      {PICTURES[icon]}
      <span>
        {text}
        <b>{money}</b>
      </span>
    </button>
  );
}
