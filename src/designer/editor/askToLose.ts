import type { ReactNode } from 'react';
import { ask } from '@/core/notices';
import { editorText } from './editorText';

interface Loss {
  title: string;
  /** What goes. */
  content: ReactNode;
  okText: string;
}

/** Asks before something goes that can't be typed again in a moment. */
export const askToLose = (loss: Loss): Promise<boolean> =>
  ask({ ...loss, okButtonProps: { danger: true }, cancelText: editorText('cancel'), autoFocusButton: 'cancel' });
