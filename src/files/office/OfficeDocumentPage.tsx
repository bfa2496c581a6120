/**
 * The window in which an office document is read, changed and saved where the office-document control isn't installed.
 * The local back end leads there.
 */
import { Flex, Select } from 'antd';
import { useState } from 'react';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { ReadFailure } from '@/components/ReadFailure';
import { isPhone } from '@/core/device';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { FileViewer } from '../viewer/FileViewer';
import { Reading } from '../viewer/Reading';
import { DocumentHead } from './DocumentHead';
import styles from './officeDocument.module.css';
import { findDocuments } from './openDocuments';
import { PhoneDocumentView } from './PhoneDocumentView';
import { WordDesk } from './WordDesk';

/**
 * Looks up the documents that the window's query asks for and picks the view for them: a phone
 * gets its own, a document that may be changed goes to `WordDesk`, and others are shown for
 * reading, with a choice when there are several.
 */
export default function OfficeDocumentPage({ location }: ScreenProps) {
  // As text, the query can serve as the key of the look-up, and it is handed on to `WordDesk`
  // unchanged.
  const query = new URLSearchParams(location.query).toString();
  const found = useLookUp(query, () => findDocuments(query));
  const [chosen, choose] = useState(0);
  const documents = found.value ?? [];
  // Undefined while nothing was found, since `chosen` starts at 0 even for an empty list.
  const document = documents[chosen];

  // Has to come first: until the answer is there, the empty list would pass for "no document".
  if (found.isLoading) return <Reading />;
  // The phone's view also gets an undefined document and has to cope with it; a failed look-up
  // goes on to the message below.
  if (isPhone() && !found.hasFailed) return <PhoneDocumentView document={document} />;
  if (found.hasFailed || !document) {
    return (
      <Flex align="center" justify="center" className={styles.window}>
        {found.hasFailed ? <ReadFailure {...found} /> : <Nothing>{NOTHING()}</Nothing>}
      </Flex>
    );
  }
  // The key makes React start a new desk for another document, so no state of the one before is
  // carried over.
  if (document.mayChange) return <WordDesk key={document.id} found={document} query={query} />;
  return (
    <div className={styles.window}>
      <DocumentHead document={document}>
        {documents.length > 1 && (
          <Select
            value={chosen}
            onChange={choose}
            options={documents.map(({ name }, value) => ({ value, label: `${value + 1}. ${name}` }))}
          />
        )}
      </DocumentHead>
      <div className={styles.pages}>
        <div className={styles.paper}>
          <FileViewer key={document.id} fileType={document.typeName} fileId={document.id} />
        </div>
      </div>
    </div>
  );
}

/**
 * A function, so that the language is chosen when the text is shown and not when the module loads.
 */
const NOTHING = () =>
  trStr(
    '没有可显示的文档：业务数据不存在，或尚未保存',
    'There is no document: the record does not exist, or was not saved yet',
  );
