import { ConfigProvider } from 'antd';
import { memo, useState } from 'react';
import type { ScreenLocation } from '@/core/routing/routes';
import { DrawRoute } from '../DrawRoute';
import styles from './frame.module.css';

interface Props {
  /** The key of the tab. */
  tab: string;
  location: ScreenLocation;
  isShown: boolean;
}

/**
 * The screen of one tab. While another tab is shown it stays as it is, out of sight: its fields, its scroll position,
 * and the dialogs that it has opened, which hang in a place of their own.
 */
export const Pane = memo(function Pane({ tab, location, isShown }: Props) {
  const [popups, setPopups] = useState<HTMLElement | null>(null);
  return (
    <>
      <section data-tab={tab} className={`${styles.pane} ${isShown ? '' : styles.hidden}`} inert={!isShown}>
        {popups && (
          <ConfigProvider getPopupContainer={() => popups}>
            <DrawRoute location={location} />
          </ConfigProvider>
        )}
      </section>
      <div ref={setPopups} data-tab={tab} className={styles.popups} hidden={!isShown} />
    </>
  );
});
