/*
 * Reads the list of documents for an application, shows its papers in groups and reports how many
 * are missing. The list is opened by id, found or made, depending on the properties; its papers
 * are read after it. When a step asks for them, the statement and the schedule follow as a last
 * group, and the schedule opens in a dialog. Every change of a paper and every closing of that
 * dialog reads all of it again.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Dialog } from '@/components/Dialog';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { strict } from '@/core/documents';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { type FilledPaper, isMissing, type Paper, PaperTable } from '@/files/checklists/PaperTable';
import type { UnitPlace } from '@/workflow/records';
import type { CustomerId } from '../records';
import { ensureList, findList } from './documentLists';
import { type Additions, readAdditions, readPapers } from './papers';
import { DOCUMENT_LISTS, type DocumentFlags, type DocumentList, type FlowFlag } from './records';
import { DataAttachmentSheets } from './schedule/DataAttachmentSheets';

export interface ApplicationDocumentsProps {
  custId: CustomerId;
  applyId: string;
  readonlyPage?: boolean;
  /** The list as it was when a step had ended. */
  id?: string | null;
  custName?: string;
  custEnglishName?: string;
  flowFlag?: FlowFlag;
  /** Kept with the list. */
  flowDocumentFlag?: unknown;
  /** What the application says of the customer's documents. */
  refData?: DocumentFlags;
  /** The step that asks for them. It gets the customer's statement, too, and the schedule of its business. */
  place?: UnitPlace;
  /** Told how much is missing whenever that was read. */
  onRead?: (missing: number) => void;
}

/** The documents that a customer hands in for an application, with their files. */
export function ApplicationDocuments(props: ApplicationDocumentsProps): ReactNode {
  const { custId, applyId, id, readonlyPage = false, flowFlag, refData, place, onRead } = props;
  // As a text, the question stays the same when the parent passes an equal but new refData on each
  // render. Names and flowDocumentFlag are not in it, so a change in them alone reads nothing.
  const question = JSON.stringify([custId, applyId, id, readonlyPage, flowFlag, refData]);
  const { value, ...lookUp } = useLookUp(question, () => read(props));
  /** What was read since. The former answer stays on show meanwhile. */
  const [newer, showNewer] = useState<{ question: string; value: Read }>();
  const [isFillingIn, fillIn] = useState(false);
  // A later reading counts only for the question it was made for. After a switch to another
  // customer, the former one's papers would otherwise stay on show.
  const shown = newer?.question === question ? newer.value : value;
  const readAgain = async () => showNewer({ question, value: await read(props) });

  const groups = shown ? groupsOf(shown, () => fillIn(true)) : [];
  const missing = groups.flatMap(({ papers }) => papers).filter(isMissing).length;
  // The ref holds the latest callback without making the effect depend on it. PartyPapers passes a
  // new function on each render and sets its state when told, so as a dependency it would start an
  // endless round of renders.
  const tell = useRef(onRead);
  tell.current = onRead;
  // Each reading brings a new object, so the parent is told again even if the number is the same
  // as before.
  useEffect(() => {
    if (shown) tell.current?.(missing);
  }, [shown, missing]);

  // The hooks all stand above this return, as React needs them in the same order on each render.
  if (!shown) return <Unanswered {...lookUp} rows={6} columns={1} />;
  // With a place, the group of statement and schedule is there in any case, so this is reached
  // only without one.
  if (!groups.length) {
    return (
      <Nothing>
        {shown.list
          ? trStr('该类客户没有需要提交的资料', 'Nothing is asked of customers of this kind. Check the business field.')
          : trStr('没有保存过资料清单', 'No list of documents was saved')}
      </Nothing>
    );
  }
  // The schedule may have been filled in meanwhile, and its row and the count of missing papers
  // have to follow.
  const close = () => {
    fillIn(false);
    readAgain().catch(tellFailure);
  };
  return (
    <>
      <PaperTable groups={groups} isReadonly={readonlyPage} onChange={() => readAgain().catch(tellFailure)} />
      {place && (
        <Dialog size="full" open={isFillingIn} title={SCHEDULE()} footer={null} destroyOnHidden onCancel={close}>
          <DataAttachmentSheets {...place} custId={custId} applyId={applyId} readonlyPage={readonlyPage} />
        </Dialog>
      )}
    </>
  );
}

const SCHEDULE = () => trStr('资料附表', 'Schedule');

interface Read {
  list?: DocumentList | null;
  groups: Awaited<ReturnType<typeof readPapers>>;
  additions?: Additions;
}

function groupsOf(
  { groups, additions }: Read,
  onOpen: () => void,
): { title: string; papers: (Paper | FilledPaper)[] }[] {
  // Groups without papers are dropped, so that no bare heading is shown.
  const listed = groups
    .filter(({ papers }) => papers.length)
    .map(({ group, papers }) => ({ title: trStr(...group.title), papers }));
  if (!additions) return listed;
  const { statement, schedule } = additions;
  // Whoever altered the schedule last is named, or its creator if nobody did. Without a schedule
  // this is not set, and the row has nothing filled in.
  const filled = schedule && { by: schedule.alteredUserId ?? schedule.createdUserId, at: schedule.alteredTime };
  const title = trStr('诚信证明和附表', 'Statement and schedule');
  return [
    ...listed,
    { title, papers: [statement, { key: 'schedule', name: SCHEDULE(), isRequired: true, filled, onOpen }] },
  ];
}

/** Whoever works on the application first makes the list; a reader never does. */
async function read(props: ApplicationDocumentsProps): Promise<Read> {
  const { custId, applyId, id, readonlyPage, flowFlag, refData, place } = props;
  const listOf = () => {
    // A given id comes first, for readers and for those at work alike: it stands for one fixed
    // state of the list.
    if (id) return strict.getDocumentById<DocumentList>({ ...DOCUMENT_LISTS, id });
    if (readonlyPage) return findList({ custId, applyId });
    const { custName, custEnglishName, flowDocumentFlag } = props;
    // getconfFlag steers this reading and is not stored with the list; the other flags are.
    const { getconfFlag, ...kept } = refData ?? {};
    return ensureList({ custId, applyId, flowFlag, values: { ...kept, custName, custEnglishName, flowDocumentFlag } });
  };
  const [list, additions] = await Promise.all([listOf(), place && readAdditions({ custId, applyId })]);
  // The application's own flags go before those saved with the list, which serve where none are
  // passed.
  const flags = refData ?? list?.content.formData;
  // The papers depend on the list and have to wait for it. Without a list there are no groups, and
  // the component says so.
  return { list, groups: list ? await readPapers({ custId, applyId, flowFlag, flags }, list) : [], additions };
}
