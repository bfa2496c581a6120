import { useRef, useState } from 'react';
import { useLookUp } from '@/components/lookUp';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { LimitDocument } from '../../records';

const isValid = ({ content }: LimitDocument): boolean => Boolean(content.formData._isValidate);

/**
 * The limits, or amendments, on which a step works. They are read anew after each save, and all forms stay as they are
 * meanwhile. `isRight` says of each whether the step is done with it.
 */
export function useLimitsAtWork<L extends LimitDocument>(
  key: string | undefined,
  read: () => Promise<readonly L[]>,
  isRight: (limit: L) => boolean = isValid,
) {
  const first = useLookUp(key, read);
  const [newest, setNewest] = useState<readonly L[]>();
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
    async allDone(saved: string): Promise<readonly L[] | undefined> {
      const found = await readAgain();
      const at = found.findIndex((limit) => !isRight(limit) || (limit.id !== saved && isUnsaved(limit.id)));
      const next = found[at];
      if (!next) return found;
      onOpen(next.id);
      if (next.id !== saved) message.info(trStr(`额度${at + 1}还没有保存`, `Limit ${at + 1} is still to be saved`));
      return undefined;
    },
    forms: { open, onOpen, ref },
  };
}
