import { type Ref, useImperativeHandle, useRef } from 'react';
import WordPages from '../viewer/WordPages';
import { EditedWord, type WordChange } from './EditedWord';

export interface WordEditorHandle {
  /** What was typed since the file was read or saved. */
  changes(): WordChange[];
  /** The file with all changes; `accept` once it is stored. */
  write(): { file: Blob; accept(): void };
}

interface Props {
  file: Blob;
  /** Typed into an earlier version of the file, to be put into this one. */
  changes?: readonly WordChange[];
  onTyped: () => void;
  /** Told how many of these paragraphs somebody else has changed, too. */
  onPutIn?: (clashes: number) => void;
  onError: () => void;
  ref?: Ref<WordEditorHandle>;
}

/** A Word document as it looks, in which the text of each paragraph can be changed. */
export default function WordEditor({ file, changes = [], onTyped, onPutIn, onError, ref }: Props) {
  const edited = useRef<EditedWord>(undefined);
  useImperativeHandle(ref, () => ({
    changes: () => edited.current?.changes() ?? [],
    write: () => edited.current?.write() ?? { file, accept: () => undefined },
  }));

  const begin = async (pages: ShadowRoot) => {
    const word = new EditedWord(pages, await file.arrayBuffer());
    edited.current = word;
    pages.addEventListener('input', onTyped);
    if (changes.length) onPutIn?.(changes.filter((change) => !word.putIn(change)).length);
  };
  return <WordPages file={file} onError={onError} onDrawn={(pages) => void begin(pages).catch(onError)} />;
}
