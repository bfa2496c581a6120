import { useEffect, useRef, useState } from 'react';
import { inLang } from '../schemaEditorUtils';
import styles from './tree.module.css';

interface Props {
  name: string;
  /** The field has just been added: its key is what the user types next. */
  isNew: boolean;
  /** Resolves with whether the key is settled; if it isn't, the user goes on typing. */
  rename: (name: string) => Promise<boolean>;
}

/** A field's key, which counts as typed with Enter or when the box is left. */
export function KeyBox({ name, isNew, rename }: Props) {
  const box = useRef<HTMLInputElement>(null);
  const [typed, setTyped] = useState<string>();
  // The question before a renaming takes the focus, and so would ask again.
  const isBusy = useRef(false);

  useEffect(() => {
    if (isNew) box.current?.select();
  }, [isNew]);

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
