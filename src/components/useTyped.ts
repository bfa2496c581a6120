import { useState } from 'react';
import { askToDiscard } from '@/core/notices';

/** What was typed into the form of a dialog stays until it is sent, or the user agrees to lose it. */
export function useTyped(close: () => void) {
  const [isTyped, note] = useState(false);
  return {
    form: { 'data-unsaved': isTyped || undefined, onValuesChange: () => note(true) },
    cancel: async () => {
      if (!isTyped || (await askToDiscard())) close();
    },
  };
}
