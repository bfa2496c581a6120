/*
 * Lists the requests, reports or ratings of credit applications and opens the document that
 * belongs to a row. `hrefLocation` picks an entry of `LISTS`, which names the stored query, its
 * collection, the column that gets the link and the function behind that link. `DocumentList`
 * draws the table from it and `details` puts the link into each row, sending a failed opening to
 * `tellFailure`. Ratings take two stages: a row of the first list opens a second list in a dialog,
 * and its rows lead to the rating itself.
 */
import { Button } from 'antd';
import { reportSignOf } from '@/business/ratings';
import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import type { BusinessDocument, FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { AttachmentDialog } from '@/files/attachments/AttachmentDialog';
import { downloadDocument } from '@/files/office/road';
import type { ListColumn, ListRow } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { APPLICATION, FLOW, RATING } from '../../records';
import { filesOf, getTemplateSign, openPapers } from '../../reporting/CreditReportLink';

/**
 * The name is built from `RATING`, so it follows when that collection is renamed.
 */
const RATINGS = { collectionName: `${RATING.collectionName}_res`, serviceName: 'credit' };

interface Row extends ListRow {
  applyId?: string;
  flowID?: string;
  flowDefId?: string;
  flowNo?: string;
  uniqueIds?: readonly string[];
  custId?: string;
  ratingUniqueId?: string;
  /**
   * True has a rating up to `MADE_UP_TO` downloaded as a document; otherwise its attachments are
   * shown.
   */
  isExitPageOffice?: boolean;
  ratingInfoCopy?: BusinessDocument<{ schemaCode?: string; requestedLimitRating?: number }>;
  /**
   * Picks the attachments of a rating that isn't large. `ratingReportLRM` takes its place only
   * when it is null or undefined.
   */
  mark?: string;
}

const openRequest = async ({ applyId = '' }: Row): Promise<unknown> =>
  downloadDocument({ templateSign: await getTemplateSign(applyId, 'request'), crossFlow: 'true', uniqueId: applyId });

async function openReport({ applyId = '', flowID = '', flowDefId }: Row): Promise<void> {
  const flowFile = await filesOf(flowID);
  // Only an amendment names its template; other processes pass `undefined`.
  const templateSign = flowDefId === FLOW.amendment ? 'AddendumReport' : undefined;
  await openPapers({ applyId, flowID, catalogId: 'flowCatalog', flowFile }, 'report', templateSign);
}

/** Larger amounts are rated with papers of their own, which were uploaded. */
const MADE_UP_TO = 40_000_000;

async function openRating({ custId, flowNo, mark, ratingUniqueId, isExitPageOffice, ratingInfoCopy }: Row) {
  const rating = ratingInfoCopy?.content.formData;
  // A row without an id or without its copy of the rating ends here, and so does the schema
  // `RatingReportNR`: it is a rating, but one that has no report to show.
  if (!ratingUniqueId || !rating || rating.schemaCode === 'RatingReportNR') {
    message.warning(`${trStr('无Rating Report详情', 'There is no rating report')}!`);
    return;
  }
  // The bound itself still counts as not large: 40,000,000 gives false and 40,000,001 gives true.
  // A missing amount counts as 0.
  const isLarge = (rating.requestedLimitRating ?? 0) > MADE_UP_TO;
  if (isExitPageOffice && !isLarge) {
    await downloadDocument({
      templateSign: reportSignOf(rating.schemaCode),
      uniqueId: ratingUniqueId,
      crossFlow: 'true',
    });
    return;
  }
  // A large rating gets here whatever `isExitPageOffice` says, and its `mark` is ignored in favour
  // of the upload form. The `mark` of the row matters only for smaller ratings that aren't
  // downloaded.
  const uploaded = isLarge ? 'ratingReportUploadFormGermany' : (mark ?? 'ratingReportLRM');
  const condition = { processInstId: flowNo, custId, mark: uploaded };
  void openDialog((close) => (
    <AttachmentDialog condition={condition} onClose={close} isReadOnlyPage alwaysAllowUpload={false} />
  ));
}

/** A process may have rated several customers. */
async function openRated({ flowNo, uniqueIds }: Row): Promise<void> {
  // The dialog isn't awaited, so `openRated` is done once it is asked for, not when the user
  // closes it.
  void openDialog((close) => (
    <Dialog open size="full" title={trStr('查看', 'Files')} footer={null} mask={{ closable: false }} onCancel={close}>
      <DocumentList
        code="docManageRatingCusts"
        place={RATINGS}
        values={{ flowNo, uniqueIds }}
        column="ratingReport"
        open={openRating}
      />
    </Dialog>
  ));
}

interface ListProps {
  code: string;
  place: { collectionName: string; serviceName: string };
  values: FormValues;
  /** The column that leads to the document. */
  column: string;
  /**
   * Its promise matters only for failures: `details` catches a rejection and drops the result.
   */
  open: (row: Row) => Promise<unknown>;
}

/**
 * Only the column whose key equals `column` gets a new `render`; the others pass through as they
 * came. If the query has no such column, the list still shows but has no links.
 */
const DocumentList = ({ code, place, values, column, open }: ListProps) => (
  <QueryList
    queryCode={code}
    serviceName={place.serviceName}
    getDocumentsBySqlCodeParamObject={() => storedQuery(place, code, values)}
    noAddButton
    noRemoveButton
    hideSelection
    hideOperationColumn
    wrapColumns={(columns: ListColumn[]) =>
      columns.map((one) =>
        one.key === column ? { ...one, render: (_: unknown, row: ListRow) => details(row, open) } : one,
      )
    }
  />
);

/**
 * The lists identify their rows differently, so any one of the three ids is enough for a link. A
 * row with none of them gets no button.
 */
const details = (row: Row, open: ListProps['open']) =>
  row.applyId || row.custId || row.flowNo ? (
    <Button type="link" size="small" onClick={() => open(row).catch(tellFailure)}>
      {trStr('详情', 'Details')}
    </Button>
  ) : null;

interface Props {
  /** Requests, reports or ratings. */
  hrefLocation: string;
  /** Only those of these processes. */
  flowIds?: readonly string[];
  /** Only ratings of this customer. */
  custId?: string;
}

/**
 * The keys are compared as strings, so `hrefLocation` '0' finds the entry 0. `openRated` gets its
 * second list from `openRating` in the same way, but outside this table.
 */
const LISTS: Readonly<Record<string, Omit<ListProps, 'values'>>> = {
  0: { code: 'docManageRequestList', place: APPLICATION, column: 'creditRequest', open: openRequest },
  1: { code: 'docManageReportList', place: APPLICATION, column: 'creditReport', open: openReport },
  2: { code: 'docManageRatingList', place: RATINGS, column: 'ratingReport', open: openRated },
};

/** The documents that applications for credit left behind. */
export function CreditDocumentLists({ hrefLocation, flowIds, custId }: Props) {
  // A value without an entry shows nothing at all.
  const list = LISTS[hrefLocation];
  return list ? <DocumentList {...list} values={{ flowIds, custId }} /> : null;
}
