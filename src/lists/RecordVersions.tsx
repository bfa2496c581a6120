import { Select } from 'antd';
import { type ReactNode, useState } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import type { BusinessDocument, FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { RelationChild } from '@/forms/document/versions';
import { SysDocument } from '@/forms/SysDocument';
import { withRemoved } from './earlierRows';
import { isListOf, RecordPage } from './RecordPage';
import styles from './recordPage.module.css';
import { SubDocumentList } from './SubDocumentList';

/** One version of a record. */
type RecordVersion = Pick<BusinessDocument, 'version' | 'commitId' | 'alteredTime'>;

interface Props<V extends RecordVersion> {
  id: string;
  /** Code of the template that names the tabs. */
  relation: string;
  service: string;
  /** The newest first. */
  ask: () => Promise<V[]>;
  /** The record itself as it was. */
  documentOf: (version: V) => BusinessDocument | undefined;
  nameOf: (record: FormValues) => string;
  /** Versions that don't know what belonged to the record have no tabs. */
  hasBelongings: (version: V) => boolean;
  belongingsIn: (version: V, child: RelationChild) => Promise<BusinessDocument[]>;
  /** Changes which tabs there are. */
  arrange?: (children: RelationChild[]) => RelationChild[];
  /** Stands there while nothing was released. */
  nothing: string;
}

/** Any version of a record with all that belonged to it, and what was different in another one. */
export function RecordVersions<V extends RecordVersion>({ id, ask, ...props }: Props<V>) {
  const { relation, service, documentOf, nameOf, hasBelongings, belongingsIn, arrange, nothing } = props;
  const { value: versions, ...lookUp } = useLookUp(id, ask);
  const [chosen, setChosen] = useState<number>();
  const [compared, setCompared] = useState<number | null>();
  if (!versions) return <Unanswered {...lookUp} />;
  const shown = versions.find(({ version }) => version === chosen) ?? versions[0];
  if (!shown) return <Nothing>{nothing}</Nothing>;

  // Until somebody chooses, each version shows what it has changed.
  const before = compared === undefined ? (shown.version ?? 0) - 1 : compared;
  const earlier = versions.find(({ version }) => version === before);
  const others = versions.filter((one) => one !== shown);
  const optionOf = (one: V) => ({
    value: one.version,
    label: `${nameOf(documentOf(one)?.content.formData ?? {})}[V${one.version}]`,
    title: one.alteredTime,
  });
  return (
    <RecordPage
      relation={relation}
      service={service}
      id={id}
      readonly
      form={{ commitId: shown.commitId, historyDocument: earlier && documentOf(earlier), hideButtons: true }}
      arrange={(children) => (hasBelongings(shown) ? (arrange?.(children) ?? children) : [])}
      tabs={(child) => () => <Belongings {...{ child, shown, earlier, service, belongingsIn }} />}
      above={
        <div className={styles.choice}>
          <Select
            prefix={trStr('版本', 'Version')}
            aria-label={trStr('版本', 'Version')}
            value={shown.version}
            options={versions.map(optionOf)}
            onChange={(version) => {
              setChosen(version);
              setCompared(undefined);
            }}
          />
          <Select
            prefix={trStr('对比', 'Compared with')}
            aria-label={trStr('对比', 'Compared with')}
            placeholder={trStr('不对比', 'Nothing')}
            allowClear
            value={earlier?.version}
            options={others.map(optionOf)}
            onChange={(version) => setCompared(version ?? null)}
          />
        </div>
      }
    />
  );
}

interface BelongingsProps<V> {
  child: RelationChild;
  service: string;
  shown: V;
  earlier?: V;
  belongingsIn: (version: V, child: RelationChild) => Promise<BusinessDocument[]>;
}

/** What belonged to the record, as it was. */
function Belongings<V extends RecordVersion>(props: BelongingsProps<V>): ReactNode {
  const { child, service, shown, earlier, belongingsIn } = props;
  const { code, serviceName = service } = child;
  const question = [code, shown.version, earlier?.version].join(' ');
  const { value, ...lookUp } = useLookUp(question, async () => ({
    isList: await isListOf(child, serviceName),
    now: await belongingsIn(shown, child),
    before: earlier && (await belongingsIn(earlier, child)),
  }));
  if (!value) return <Unanswered {...lookUp} />;
  const { isList, now, before } = value;
  const common = { code, serviceName, readonlyPage: true };
  if (isList) {
    const earlierRows = before?.map(asRow);
    const rows = now.map(asRow);
    return (
      <Section>
        <SubDocumentList
          {...common}
          hideSelection
          // What can be done with the rows is for those of today.
          wrapButtons={() => []}
          initListData={earlierRows ? withRemoved(rows, earlierRows) : rows}
          historyDocument={earlierRows}
        />
      </Section>
    );
  }
  const [document] = now;
  if (!document) return <Nothing />;
  return (
    <SysDocument {...common} id={document.id} commitId={document.commitId} historyDocument={before?.[0]} hideButtons />
  );
}

/** Rows are told apart by an id among their values. */
function asRow({ uniqueId, content, ...document }: BusinessDocument) {
  return {
    ...document,
    id: uniqueId,
    uniqueId,
    content: { ...content, formData: { ...content.formData, id: uniqueId } },
  };
}
