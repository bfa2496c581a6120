import { useRef, useState } from 'react';
import { useLookUp } from '@/components/lookUp';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';

type Name = readonly [chinese: string, english: string];

interface Wanted<D> {
  read: () => Promise<readonly D[]>;
  /** Whether the step is done with one of them. */
  isRight: (document: D) => boolean;
  nameOf: (document: D, at: number) => Name;
}

/**
 * Several documents on which a step works, in `KeptTabs`. They are read anew after each save, and all forms stay as they are
 * meanwhile.
 */
export function useSeveral<D extends { id: string }>(key: string | undefined, { read, isRight, nameOf }: Wanted<D>) {
  const first = useLookUp(key, read);
  const [newest, setNewest] = useState<readonly D[]>();
  const [open, onOpen] = useState<string>();
  const ref = useRef<HTMLDivElement>(null);

  const readAgain = async () => {
    const found = await read();
    setNewest(found);
    return found;
  };
  const isUnsaved = (id: string) => Boolean(ref.current?.querySelector(`[data-document="${id}"] [data-unsaved]`));

  return {
    ...first,
    value: newest ?? first.value,
    readAgain,
    /** All of them once each is right; else the next one that isn't is opened. */
    async allDone(saved: string): Promise<readonly D[] | undefined> {
      const found = await readAgain();
      const at = found.findIndex((one) => !isRight(one) || (one.id !== saved && isUnsaved(one.id)));
      const next = found[at];
      if (!next) return found;
      onOpen(next.id);
      const [chinese, english] = nameOf(next, at);
      if (next.id !== saved) message.info(trStr(`${chinese}还没有保存`, `${english} is still to be saved`));
      return undefined;
    },
    forms: { open, onOpen, ref },
  };
}
