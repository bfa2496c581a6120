import { useRef, useState } from 'react';
import { useLookUp } from '@/components/lookUp';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { LimitDocument } from '../records';

/**
 * The limits, or amendments, on which a step works. They are read anew after each save, and all forms stay as they are
 * meanwhile.
 */
export function useLimitsAtWork(key: string | undefined, read: () => Promise<readonly LimitDocument[]>) {
  const first = useLookUp(key, read);
  const [newest, setNewest] = useState<readonly LimitDocument[]>();
  const [open, onOpen] = useState<string>();
  const ref = useRef<HTMLDivElement>(null);
  const limits = newest ?? first.value;

  const readAgain = async () => {
    const found = await read();
    setNewest(found);
    return found;
  };
  const isUnsaved = (id: string) => Boolean(ref.current?.querySelector(`[data-limit="${id}"] [data-unsaved]`));

  return {
    ...first,
    value: limits,
    readAgain,
    /** All limits once each of them is right; else the next one that isn't is opened. */
    async allDone(saved: string): Promise<readonly LimitDocument[] | undefined> {
      const found = await readAgain();
      const at = found.findIndex(({ id, content }) => !content.formData._isValidate || (id !== saved && isUnsaved(id)));
      const next = found[at];
      if (!next) return found;
      onOpen(next.id);
      if (next.id !== saved) message.info(trStr(`额度${at + 1}还没有保存`, `Limit ${at + 1} is still to be saved`));
      return undefined;
    },
    forms: { open, onOpen, ref },
  };
}
