/*
 * Keeps one Word document open for editing: it reads the file, mounts the lazily loaded editor on
 * it and saves what was typed as a new version. When the server answers that somebody else saved
 * first, Save stays disabled until the user takes that version over, and the typed changes go into
 * the newly read file. `document` names the version that a save builds on, so it may move on only
 * when the editor's content does.
 */
import { Alert, Button } from 'antd';
import { useEffect, useRef, useState } from 'react';
import { later } from '@/components/later';
import { ReadFailure } from '@/components/ReadFailure';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { Reading } from '../viewer/Reading';
import { DocumentHead } from './DocumentHead';
import type { WordChange } from './EditedWord';
import styles from './officeDocument.module.css';
import { type OpenDocument, readFile, saveFile } from './openDocuments';
import { refreshOpener } from './refresh';
import type { WordEditorHandle } from './WordEditor';

const WordEditor = later(() => import('./WordEditor'), Reading);

interface Props {
  found: OpenDocument;
  query: string;
}

/** Opened once for each version that is read: what was typed into the last one goes on in the new one. */
interface Opened {
  file?: Blob;
  changes?: WordChange[];
}

/** A text that can be changed and saved. Whoever saves second is told, and keeps what was typed. */
export function WordDesk({ found, query }: Props) {
  const [document, setDocument] = useState(found);
  // Undefined while the first read runs, 'failed' when the reading or drawing went wrong,
  // otherwise the file for the editor.
  const [opened, open] = useState<Opened | 'failed'>();
  const [isUnsaved, setUnsaved] = useState(false);
  const [isSaving, setSaving] = useState(false);
  // Set only between a late save and the takeover; it shows the first banner and blocks Save
  // meanwhile.
  const [newest, setNewest] = useState<OpenDocument>();
  const [clashes, setClashes] = useState(0);
  const editor = useRef<WordEditorHandle>(null);

  // `readFile` sends the id and the table but no version, so `found` still serves when a newer
  // version is read. The result tells `takeOver` whether it may go on.
  const read = async (changes?: WordChange[]) => {
    const file = await readFile(found);
    open(file ? { file, changes } : 'failed');
    return Boolean(file);
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: each document has a desk of its own
  useEffect(() => void read(), []);

  // Changes and file are taken together before the request, since typing can go on while it runs.
  // `accept` comes only after the file is stored, and the changes are asked for again after it:
  // whatever was typed meanwhile keeps Save enabled. A late answer or a failure accepts nothing,
  // so the text stays unsaved, and `finally` ends the loading state on each of these ways out.
  const save = async () => {
    const changes = editor.current?.changes();
    const written = editor.current?.write();
    if (!written) return;
    setSaving(true);
    try {
      const { isLate, newest } = await saveFile(document, { file: written.file, changes }, query);
      if (isLate) return setNewest(newest);
      written.accept();
      setDocument(newest);
      setUnsaved(Boolean(editor.current?.changes().length));
      setClashes(0);
      message.success(trStr('已保存为新版本', 'Saved as a new version'));
      refreshOpener();
    } catch (error) {
      tellFailure(error);
    } finally {
      setSaving(false);
    }
  };

  // The changes are collected before the read, which replaces the editor's file. Say version 3 is
  // open and somebody stores 4: the save that names 3 comes back late, and after this step the
  // next one names 4. Moving `document` on before the read succeeded would let the old content
  // pass as based on 4.
  const takeOver = async () => {
    if (!newest || !(await read(editor.current?.changes()))) return;
    setDocument(newest);
    setNewest(undefined);
  };

  return (
    <div className={styles.window} data-unsaved={isUnsaved || undefined}>
      <DocumentHead document={document}>
        <Button type="primary" disabled={!isUnsaved || Boolean(newest)} loading={isSaving} onClick={() => void save()}>
          {trStr('保存', 'Save')}
        </Button>
      </DocumentHead>
      {newest && (
        <Alert
          banner
          type="warning"
          title={trStr(
            `${newest.changedBy ?? ''}已保存了新版本，您的修改尚未保存，仍在此页面。`,
            `${newest.changedBy || 'Somebody'} has saved a new version. Your changes are still here, but not saved.`,
          )}
          action={
            <Button onClick={() => void takeOver()}>
              {trStr('把我的修改放入新版本', 'Put my changes into the new version')}
            </Button>
          }
        />
      )}
      {clashes > 0 && (
        <Alert
          banner
          type="warning"
          title={trStr(
            `有 ${clashes} 处双方都修改过：保留了您的文字，对方的文字列在其下方，请核对后保存。`,
            `${clashes} paragraphs were changed by both: yours stand, with the other text below. Please check them, then save.`,
          )}
        />
      )}
      <div className={styles.pages}>
        <div className={styles.word}>
          {opened === 'failed' && <ReadFailure retry={() => void read()} />}
          {!opened && <Reading />}
          {typeof opened === 'object' && opened.file && (
            <WordEditor
              ref={editor}
              file={opened.file}
              changes={opened.changes}
              onTyped={() => setUnsaved(true)}
              onPutIn={setClashes}
              onError={() => open('failed')}
            />
          )}
        </div>
      </div>
    </div>
  );
}
