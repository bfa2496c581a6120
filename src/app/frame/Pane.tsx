import { ConfigProvider } from 'antd';
import { memo, useCallback, useEffect, useRef, useState } from 'react';
import { OpenedDialogs } from '@/components/OpenedDialogs';
import { HeadDrawn } from '@/components/screenName';
import type { ScreenLocation } from '@/core/routing/routes';
import { dispatch } from '@/core/store';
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
  // The home page asks a lot: whoever comes by the address of another screen doesn't wait for it.
  const [wasShown, setShown] = useState(isShown);
  if (isShown && !wasShown) setShown(true);
  const pane = useRef<HTMLElement>(null);
  // From the menu, the keyboard would have to pass the whole header to reach the screen that was opened there.
  useEffect(() => pane.current?.focus({ preventScroll: true }), []);
  const named = useRef<ReturnType<typeof setTimeout>>(undefined);
  const takeName = useCallback(() => {
    clearTimeout(named.current);
    named.current = setTimeout(() => {
      const name = pane.current?.querySelector('h1');
      const detail = name?.querySelector('small')?.textContent || undefined;
      const title = name?.textContent?.slice(0, detail ? -detail.length : undefined).trim();
      if (title) dispatch({ type: 'menuTabs/nameMenu', key: tab, title, detail });
    });
  }, [tab]);
  return (
    <>
      <section
        ref={pane}
        tabIndex={-1}
        data-tab={tab}
        className={`${styles.pane} ${isShown ? '' : styles.hidden}`}
        inert={!isShown}
      >
        {popups && wasShown && (
          <ConfigProvider getPopupContainer={() => popups}>
            <HeadDrawn value={takeName}>
              <DrawRoute location={location} />
            </HeadDrawn>
            <OpenedDialogs of={popups} />
          </ConfigProvider>
        )}
      </section>
      <div ref={setPopups} data-tab={tab} data-dialogs className={styles.popups} hidden={!isShown} />
    </>
  );
});

const OPEN_OUT_OF_SIGHT = ['.ant-modal-wrap:not([style*="display: none"])', '.ant-drawer-open']
  .map((dialog) => `[data-tab][hidden] ${dialog}`)
  .join();

// The kit closes the dialog that was opened last, also one in a tab that isn't shown, and with it what was typed there.
// This listener stands before the kit's, which come with the first dialog.
window.addEventListener('keydown', (event) => {
  if (event.key === 'Escape' && document.querySelector(OPEN_OUT_OF_SIGHT)) event.stopImmediatePropagation();
});
