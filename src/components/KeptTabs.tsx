import { CheckOutlined } from '@ant-design/icons';
import { type ReactNode, type Ref, useRef } from 'react';
import { trStr } from '@/core/utilsI18n';
import { PageTabs } from './PageTabs';

export interface KeptTabsProps<D> {
  documents: readonly D[];
  nameOf: (document: D, at: number) => string;
  /** The first one when absent. */
  open?: string;
  onOpen: (id: string) => void;
  actions?: ReactNode;
  /** Ticks those for which nothing is left to do. */
  isDone?: (document: D) => boolean;
  children: (document: D) => ReactNode;
  ref?: Ref<HTMLDivElement>;
}

/** Several documents of a kind, one at a time. What is typed into one stays while another is on show. */
export function KeptTabs<D extends { id: string }>(props: KeptTabsProps<D>) {
  const { documents, nameOf, open, onOpen, actions, isDone, children, ref } = props;
  const opened = useRef(new Set<string>()).current;
  const shown = documents.find(({ id }) => id === open) ?? documents[0];
  if (!shown) return null;
  opened.add(shown.id);
  const tabs = documents.map((one, at) => ({
    key: one.id,
    text: nameOf(one, at),
    icon: isDone?.(one) && <CheckOutlined aria-label={trStr('已完成', 'Done')} />,
  }));
  return (
    <div ref={ref}>
      <PageTabs isInBody open={shown.id} onOpen={onOpen} tabs={tabs} actions={actions} />
      {documents
        .filter(({ id }) => opened.has(id))
        .map((one) => (
          <div key={one.id} hidden={one !== shown} data-document={one.id}>
            {children(one)}
          </div>
        ))}
    </div>
  );
}
