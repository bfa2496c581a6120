/*
 * Edits one sheet on its own and stores it as a document of TEMPLATES. StoredOrNew reads the
 * document or begins without one, and Editor then keeps it beside the content on screen. The first
 * save creates the document, later ones update it by id and revision. Each answer replaces
 * `stored`, so that the next save sends the revision that the server gave last.
 */
import { useRef, useState } from 'react';
import { Foot, Page } from '@/components/Page';
import { StoredOrNew } from '@/components/StoredOrNew';
import { type BusinessDocument, strict } from '@/core/documents';
import { message } from '@/core/notices';
import type { ScreenProps } from '@/core/routing/routes';
import { englishIfKnown, trSaveSuccess, trStr } from '@/core/utilsI18n';
import { newPane, type PaneContent } from '../panes';
import { FinancialReportTemplateSheet } from '../sheets/widgets';
import { TEMPLATES } from '../suites';
import styles from '../view/suite.module.css';

type SheetTemplate = Omit<BusinessDocument, 'content'> & { content: PaneContent };

/** A template of a single sheet. */
export default function SheetTemplatePage({ location }: ScreenProps) {
  return (
    <StoredOrNew
      location={location}
      read={(id) => strict.getDocumentById<SheetTemplate>({ ...TEMPLATES, id })}
      draw={(stored, onCreated) => <Editor start={stored} onCreated={onCreated} />}
    />
  );
}

interface Props {
  start?: SheetTemplate;
  onCreated: (id: string) => void;
}

function Editor({ start, onCreated }: Props) {
  const [stored, setStored] = useState(start);
  const [content, setContent] = useState<PaneContent>(() => start?.content ?? newPane(30, 200).content);
  // Compared by identity: each edit builds a new object, so a value typed back to what it was
  // still counts as unsaved.
  const saved = useRef(content);
  // The same object for the editor's whole life, so that a second try at creating stands for the
  // same document.
  const once = useRef({});
  const newest = useRef(content);
  // Set on each render, so that a `save` kept from an older render still sends the latest content.
  newest.current = content;

  const save = async () => {
    const sent = newest.current;
    if (!sent.formData?.name) {
      message.error(trStr('请输入名称', 'Please enter a name'));
      return;
    }
    const order = {
      serviceName: TEMPLATES.serviceName,
      schema: { uniqueCode: 'FinancialReportTemplate', content: { collectionName: TEMPLATES.collectionName } },
      content: { ...sent },
    };
    const document = stored
      ? await strict.updateDocument<SheetTemplate>({ ...order, id: stored.id, revision: stored.revision })
      : await strict.createDocument<SheetTemplate>(order, { once: once.current });
    if (!stored) onCreated(document.id);
    // Takes `sent`, not the newest content: what was typed while the request ran stays marked as
    // unsaved.
    saved.current = sent;
    setStored(document);
    message.success(trSaveSuccess());
  };
  return (
    <Page
      name={englishIfKnown(content.formData?.name ?? '')}
      foot={<Foot actions={[{ text: trStr('保存', 'Save'), kind: 'main', onClick: save }]} />}
    >
      {content !== saved.current && <i hidden data-unsaved="" />}
      <div className={styles.sheet}>
        <FinancialReportTemplateSheet
          data={content}
          onChange={(changed) => setContent((before) => ({ ...before, ...changed }))}
        />
      </div>
    </Page>
  );
}
