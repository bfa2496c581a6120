import { useEffect, useRef, useState } from 'react';
import { inLang } from '../schemaEditorUtils';
import styles from './tree.module.css';

interface Props {
  name: string;
  /** Gets the focus, as what the user is about to type. */
  isNext: boolean;
  /** Resolves with whether the key is settled; if it isn't, the user goes on typing. */
  rename: (name: string) => Promise<boolean>;
}

/** A field's key, which counts as typed with Enter or when the box is left. */
export function KeyBox({ name, isNext, rename }: Props) {
  const box = useRef<HTMLInputElement>(null);
  const [typed, setTyped] = useState<string>();
  // The question before a renaming takes the focus, and so would ask again.
  const isBusy = useRef(false);

  useEffect(() => {
    if (!isNext) return;
    box.current?.focus();
    box.current?.select();
  }, [isNext]);

  const confirm = async (isLeft: boolean) => {
    if (isBusy.current) return;
    isBusy.current = true;
    const isSettled = await rename((typed ?? name).trim());
    isBusy.current = false;
    if (isSettled || isLeft) setTyped(undefined);
  };

  return (
    <input
      ref={box}
      className={styles.box}
      data-cell="name"
      aria-label={inLang('字段名', 'Key')}
      value={typed ?? name}
      spellCheck={false}
      autoCapitalize="off"
      onChange={({ target }) => setTyped(target.value)}
      onBlur={() => {
        if (typed !== undefined && typed.trim() !== name) void confirm(true);
        else setTyped(undefined);
      }}
      onKeyDown={(event) => {
        if (event.key === 'Escape') setTyped(undefined);
        if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
        // The key would go on to the button of the question, and refuse.
        event.preventDefault();
        void confirm(false);
      }}
    />
  );
}
