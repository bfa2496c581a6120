import { useRef, useState } from 'react';
import { LoadingRows } from '@/components/LoadingRows';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { taskGuide } from '@/core/taskGuide';
import { trSaveSuccess, trStr } from '@/core/utilsI18n';
import type { TaskGuideProps } from '@/engine/contract';
import type { AgreedRow, Quotation } from '../terms';
import { PlanRows, refusesRows } from './PlanRows';
import { type PlanKind, type PlanOwner, rowsOf } from './planKinds';
import { readTerms } from './terms';
import { markUnit, type UnitProps } from './unit';

interface PlanTableProps<R extends object = AgreedRow> extends PlanOwner, UnitProps {
  kind: PlanKind<R>;
  readonlyPage?: boolean;
  /** The version that a finished step shows, and the service that has it. */
  commitId?: string;
  serviceName?: string;
  /** The terms, where the page has them; they are read otherwise. */
  record?: Quotation;
  /** Rows that the page has already. */
  rows?: readonly R[];
  /** Told after each save. */
  onSaved?: () => void;
  /** Told whether there is a schedule now. */
  onGenerated?: (isMade: boolean) => void;
}

/**
 * The plan of a record, which the user types by keyboard. "Save" stores the rows and has the schedule made of them; whatever
 * fails, they stay as they were typed.
 */
export default function PlanTable<R extends object>(props: PlanTableProps<R>) {
  const { kind, id, collectionName, commitId, readonlyPage } = props;
  const stored = useLookUp(id ? `${collectionName} ${id} ${commitId}` : undefined, () => read(props));
  const [typed, setTyped] = useState<{ from: unknown; rows: readonly R[] }>();
  const rows = typed && typed.from === stored.value ? typed.rows : (stored.value?.rows ?? []);
  const [saved, setSaved] = useState<readonly R[]>();
  const newest = useRef(rows);
  newest.current = rows;
  const change = (make: (before: readonly R[]) => readonly R[]) => {
    newest.current = make(newest.current);
    setTyped({ from: stored.value, rows: newest.current });
  };
  if (!stored.value) return stored.isLoading ? <LoadingRows /> : <Unanswered {...stored} />;

  const { record } = stored.value;
  const save = async () => {
    const sent = newest.current;
    if (refusesRows(kind, sent, record, props)) return;
    let isMade = false;
    try {
      await kind.save(props, sent);
      setSaved(sent);
      message.success(trSaveSuccess());
      props.onSaved?.();
      isMade = await kind.generate(props, record);
    } finally {
      await markUnit(props, isMade);
    }
    props.onGenerated?.(isMade);
  };
  const isUnsaved = typed?.from === stored.value && rows !== saved;
  return (
    <>
      {isUnsaved && <i hidden data-unsaved="" />}
      <PlanRows
        kind={kind}
        owner={props}
        record={record}
        rows={rows}
        onChange={readonlyPage ? undefined : change}
        actions={[{ text: trStr('保存', 'Save'), onClick: save }]}
      />
    </>
  );
}

async function read<R extends object>(props: PlanTableProps<R>): Promise<{ rows: readonly R[]; record: Quotation }> {
  const { kind, record, rows } = props;
  const page = { props };
  const guide = taskGuide();
  if (guide.inTaskGuideWorkSpace(page) && guide.isShowHistoryData(page)) {
    const then = (await atStep(props)) ?? {};
    return { rows: rowsOf(kind, then), record: record ?? then };
  }
  const terms = record ?? (await (kind.readRecord ?? readTerms)(props)) ?? {};
  const own = rows?.length ? rows : ((await kind.read(props)) ?? []);
  // A loan for which nothing was agreed has what its contract says.
  return { rows: rowsOf(kind, own.length ? { [kind.field]: own } : terms), record: terms };
}

type Step = Pick<PlanTableProps, 'id' | 'collectionName' | 'serviceName' | 'commitId'> & TaskGuideProps;

async function atStep(props: Step): Promise<Quotation | undefined> {
  const { id, collectionName, serviceName = 'rent', commitId } = props;
  const place = { serviceName, collectionName };
  if (commitId) return (await strict.getDocumentByCommitId({ ...place, commitId }))?.content.formData;
  const page = { props };
  const { latestWid, latestTime } = await taskGuide().getWorkItemAttrs(page);
  const step = { flowId: taskGuide().getProcInstId(page), workItemId: latestWid, commitTime: latestTime };
  const asked = { ...step, uniqueId: id, serviceName, collection: collectionName };
  return (await strict.getDocumentsByFlowHistory(asked))[0]?.content.formData;
}
