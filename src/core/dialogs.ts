/**
 * Dialogs that code opens and waits for, wherever it stands:
 *
 *   const chosen = await openDialog<Station>((close) => <StationPicker onChoose={close} onCancel={() => close()} />);
 *
 * The answer is nothing when the user closes the dialog. Forms and lists have theirs: `openForm`, `pickDocuments`.
 * A dialog belongs to the tab in which it was opened: it is out of sight while another one is shown.
 */
import type { ReactNode } from 'react';

interface Opened {
  id: number;
  /** Where the dialogs of its tab hang; none where there are no tabs. */
  place: Element | null;
  content: ReactNode;
}

let opened: readonly Opened[] = [];
let counted = 0;
const listeners = new Set<() => void>();

function change(next: readonly Opened[]): void {
  opened = next;
  for (const listener of listeners) listener();
}

export const openDialog = <T>(draw: (close: (answer?: T) => void) => ReactNode): Promise<T | undefined> =>
  new Promise((answered) => {
    counted += 1;
    const id = counted;
    const close = (answer?: T) => {
      change(opened.filter((one) => one.id !== id));
      answered(answer);
    };
    const place = document.querySelector('[data-dialogs]:not([hidden])');
    // What was open in a tab that is closed by now went with it.
    const others = opened.filter((one) => one.place?.isConnected !== false);
    change([...others, { id, place, content: draw(close) }]);
  });

/** For `OpenedDialogs`, which draws them. */
export const openedDialogs = {
  get: () => opened,
  subscribe(listener: () => void) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};
