/*
 * Lists the files linked to a customer's uniqueId and puts a catalogue picker before the upload.
 * The picker's choices come from the catalogue tree in the store, which is requested when the
 * component mounts.
 */
import { TreeSelect } from 'antd';
import { useEffect, useState } from 'react';
import type { CatalogueNode } from '@/admin/params/paramUtil';
import { dispatch, useStore } from '@/core/store';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import { AttachmentList } from './AttachmentList';
import '../models/uploadfiles';

interface Props {
  /** The customer's document. */
  auditFormData: { uniqueId?: string };
  isReadonly?: boolean;
}

interface Choice {
  title?: string;
  value: string;
  children: Choice[];
}

/**
 * Recurses through all levels. The value is the node's id, because the chosen value is passed on
 * as catalogId.
 */
const choicesIn = (nodes: readonly CatalogueNode[]): Choice[] =>
  nodes.map(({ id, content, children }) => ({
    title: englishIfKnown(content?.formData.showName ?? ''),
    value: id,
    children: choicesIn(children),
  }));

/** All files of a customer. A new one goes into the catalogue that is chosen for it. */
export function CustomerAttachmentList({ auditFormData, isReadonly }: Props) {
  const tree = useStore(({ uploadfiles }) => uploadfiles.newTree);
  // Goes into links and not into condition, so a choice marks new uploads but doesn't filter the
  // list. Clearing the picker makes it undefined again.
  const [catalogId, choose] = useState<string>();
  useEffect(() => void dispatch({ type: 'uploadfiles/selectAll' }), []);
  return (
    <AttachmentList
      condition={{ customerId: auditFormData.uniqueId }}
      links={{ catalogId }}
      isReadonly={isReadonly}
      mayDeleteAll
      before={
        !isReadonly && (
          <TreeSelect
            allowClear
            value={catalogId}
            onChange={choose}
            treeData={choicesIn(tree.find(({ id }) => id === 'root')?.children ?? [])}
            placeholder={trStr('新文件的目录', 'Catalogue of new files')}
            style={{ width: 240 }}
          />
        )
      }
    />
  );
}
