/**
 * The financing service: schedules of the firm's own financing, of factoring contracts and of factoring loans, and the
 * principal that was agreed for their pay days. What reads or saves rejects after a failure.
 */
import type { FinancingSchedule, Place, RentCell, ScheduleReply } from '@/business/schedules';
import { type AgreedRow, saveRows } from '@/business/schedules';
import type { BusinessDocument, DocumentContent } from '@/core/documents';
import { message } from '@/core/notices';
import { strictRequest, tellFailure } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { ownWords, trStr } from '@/core/utilsI18n';

/** For which record a schedule is made. */
export const STAGE = { financing: '0', withdrawal: '1', factoringContract: '3', factoringLoan: '4' } as const;

interface FinancingReply extends Pick<ScheduleReply, 'message' | 'rentCells'> {
  /** Of the firm's own financing; factoring has its rows in `rentCells`. */
  content?: DocumentContent & { rentSchedule?: FinancingSchedule };
}

const at = (call: string, id: string, query: Record<string, string>) =>
  withQuery(`/api/financing/${call}/${encodeURIComponent(id)}`, query);

export const financingRowsIn = (reply: FinancingReply | undefined): RentCell[] =>
  reply?.content?.rentSchedule?.rentCell ?? reply?.rentCells ?? [];

/** Undefined after a failure that the user was told of. */
export const createFactorRent = ({
  id,
  collectionName,
  flowType,
}: Place & { flowType: string | number }): Promise<FinancingReply | undefined> =>
  strictRequest<FinancingReply>(at('createRepaymentPlan', id, { collectionName, calStage: String(flowType) }), {
    once: {},
  }).then(
    (reply) => reply ?? {},
    (failure) => void tellFailure(failure),
  );

/** The same, told to the user: whether there is a schedule now. */
export async function createRepaymentPlan(
  { calStage, ...place }: Place & { calStage: string },
  made = trStr('生成还本付息表成功!', 'The repayment schedule was made!'),
): Promise<boolean> {
  const reply = await createFactorRent({ ...place, flowType: calStage });
  if (!reply) return false;
  const isMade = financingRowsIn(reply).length > 0;
  if (isMade) message.success(made);
  else
    message.warning(
      ownWords(reply.message) || trStr('生成还本付息表失败!', 'The repayment schedule could not be made!'),
    );
  return isMade;
}

export const queryAgreedRepayMentFactorById = ({ id, collectionName }: Place) =>
  strictRequest<AgreedRow[] | undefined>(at('agreedRepayMentFactor', id, { collectionName }));

export const queryQuotationFactor = ({ id, collectionName }: Place) =>
  strictRequest<BusinessDocument | undefined>(withQuery('/api/financing/document/id', { id, collectionName }));

/** The contract with its quotation. */
export const queryQuotation = ({ id }: Pick<Place, 'id'>) =>
  strictRequest<BusinessDocument | undefined>(withQuery('/api/financing/queryRentById/id', { id }));

export const saveAgreedRepayMentFactor = ({
  id,
  collectionName,
  dataSource,
}: Place & { dataSource: readonly AgreedRow[] }) =>
  saveRows(at('saveAgreedRepayMentFactor', id, { collectionName }), dataSource);

/** The rows of a schedule that were changed by hand. */
export const saveAdjustedPlan = ({ id, collectionName }: Place, rows: readonly RentCell[]) =>
  strictRequest(at('adjustRepaymentPlan', id, { collectionName }), { method: 'POST', body: rows });

const post = (call: string, query: Record<string, string>, body?: unknown) =>
  strictRequest(withQuery(`/api/financing/${call}`, query), { method: 'POST', body });

/** Enter what the bank has paid in the books; the id is that of the instruction. */
const booking =
  (call: string) =>
  ({ id, collectionName }: Place) =>
    post(`${call}/${encodeURIComponent(id)}`, { collectionName });
export const bookkeepingVoucher = booking('bookkeepingVoucher');
export const bookkeepingRefund = booking('bookkeepingRefund');
export const bookkeepingMarginRefund = booking('bookkeepingMarginRefund');

/** Entries that accounting makes by hand: the stored one with this id is booked. */
export const updateManualentry = ({ id, accountId, collectionName }: Place & { accountId: string }) =>
  post(`updateManualentry/${encodeURIComponent(id)}`, { collectionName, accountId });
export const importManualentry = ({
  dataSource,
  collectionName,
}: Pick<Place, 'collectionName'> & { dataSource: readonly object[] }) =>
  post('importManualentry', { collectionName }, dataSource);

/** Lines of entries that settle each other. */
export const updateClearingInfo = ({
  dataSource,
  clearingDate,
}: {
  dataSource: readonly object[];
  clearingDate: string;
}) => post('updateClearingInfo', { clearingDate }, dataSource);
