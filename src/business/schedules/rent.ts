/**
 * The rent service: quotations, what was agreed on their terms, and the schedules that it makes of them. Functions that
 * generate tell the user how it went, and answer whether there is a schedule now. Those that read or save reject after a
 * failure, a refusal of the rows included.
 */
import { dayOf } from '@/core/dateUtil';
import { message } from '@/core/notices';
import { RequestFailure, strictRequest, tellFailure } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { ownWords, trStr } from '@/core/utilsI18n';
import { hasRows, type RentSchedule, type ScheduleDocument, type ScheduleReply } from './records';
import { type AgreedRow, ALGORITHM, FREQUENCY, type Quotation, type Segment } from './terms';

/** A quotation, or a contract or loan that has terms of its own. */
export interface Place {
  id: string;
  collectionName: string;
}

interface Generated {
  quotationId: string;
  collectionName: string;
}

const at = (call: string, id: string, query: Record<string, string> = {}) =>
  withQuery(`/api/rent/${call}/${encodeURIComponent(id)}`, query);

/** Where controls upload workbooks to. */
export const importAddress = {
  /** Answers the agreed rows, which the user saves then. */
  agreedRows: ({ id, collectionName }: Place) => at('importAgreed', id, { collectionName }),
  /** These store the schedule, and answer it. */
  schedule: ({ id, collectionName }: Place) => at('importRent', id, { collectionName }),
  factoringSchedule: ({ id, collectionName, flowType }: Place & { flowType: string }) =>
    at('importfactorRent', id, { collectionName, flowType }),
  adjustment: (contractAdjId: string) => at('contractAdjImportRent', contractAdjId),
};

export const queryQuotation = ({ id, collectionName }: Place) =>
  strictRequest<{ content: { formData: Quotation } } | undefined>(
    withQuery('/api/rent/document/id', { id, collectionName }),
  );

export const queryAgreedRepayMentById = ({ id, collectionName }: Place) =>
  strictRequest<AgreedRow[] | undefined>(at('agreedRepayMent', id, { collectionName }));

export const queryAlgorithmItemInfoList = ({ id, collectionName }: Place) =>
  strictRequest<Segment[] | undefined>(at('queryAlgorithmItemInfoList', id, { collectionName }));

/** The schedule in force; a step that is at work on it names its process, and gets what is tried out there. */
export const queryCashFlow = ({ id, flowId = '' }: Pick<Place, 'id'> & { flowId?: string }) =>
  strictRequest<RentSchedule | undefined>(at('queryRentById', id, { flowId }));

/** That of one version. */
export const queryRentByQuotation = (of: { quotationId: string; quotationCommitId: string }) =>
  strictRequest<ScheduleDocument | undefined>(
    at('queryRentByQuotation', of.quotationId, { quotationCommitId: of.quotationCommitId }),
  );

/** The rows as the service takes them: a date that a control has put there becomes a text. */
const withDays = (rows: readonly AgreedRow[]) =>
  rows.map((row) => (row.payDate ? { ...row, payDate: dayOf(row.payDate) } : row));

/** Rejects also when the service answers with the reason why it didn't take the rows. */
export async function saveRows(path: string, rows: readonly AgreedRow[]): Promise<void> {
  const request = { method: 'POST', body: withDays(rows) } as const;
  const reply = await strictRequest<{ message?: string } | undefined>(path, request);
  if (reply?.message) throw new RequestFailure('refused', { said: reply.message });
}

export const saveAgreedRepayMent = ({ id, collectionName, dataSource }: Place & { dataSource: readonly AgreedRow[] }) =>
  saveRows(at('saveAgreedRepayMent', id, { collectionName }), dataSource);

export const saveAlgorithmItemInfoList = ({
  id,
  collectionName,
  dataSource,
}: Place & { dataSource: readonly Segment[] }) =>
  saveRows(at('saveAlgorithmItemInfoList', id, { collectionName }), dataSource);

type Said = readonly [chinese: string, english: string];

const MADE: Said = ['生成还款计划表成功!', 'The repayment schedule was made!'];
const NOT_MADE: Said = ['生成还款计划表失败!', 'The repayment schedule could not be made!'];
const RENT_MADE: Said = ['生成租金表成功!', 'The rent schedule was made!'];
const RENT_NOT_MADE: Said = ['生成租金表失败!', 'The rent schedule could not be made!'];

/**
 * Asks for a schedule. Each press makes it anew, from what has been saved since: an answer to an earlier press would be an
 * old schedule. Undefined after a failure that the user was told of.
 */
const generate = (path: string, body?: object): Promise<ScheduleReply | undefined> =>
  strictRequest<ScheduleReply | undefined>(path, {
    once: {},
    ...(body && { method: 'POST', body }),
  }).then(
    (reply) => reply ?? {},
    (failure) => void tellFailure(failure),
  );

/** The schedule of a quotation, a contract or a loan. */
export const generateRent = ({ id, collectionName }: Place) => generate(at('createRent', id, { collectionName }));

/** That of a factoring document. */
export const generateFactorRent = ({ id, collectionName, flowType = '' }: Place & { flowType?: string }) =>
  generate(at('createFactorRent', id, { collectionName, flowType }));

/** Of a lessee's quotation or loan in a manufacturer's project; `calStage` says which of them. */
export const generateLesseeRent = ({ id, collectionName }: Place) =>
  generate(
    withQuery(`/api/price/createRent/${encodeURIComponent(id)}`, {
      collectionName,
      calStage: collectionName === 'contract_loan_info' ? 'loan' : 'quotation',
      businessType: 'lease',
    }),
  );

async function made(reply: Promise<ScheduleReply | undefined>, failed: Said, succeeded?: Said): Promise<boolean> {
  const schedule = await reply;
  if (!schedule) return false;
  if (!hasRows(schedule)) message.warning(ownWords(schedule.message) || trStr(...failed));
  else if (succeeded) message.success(trStr(...succeeded));
  return hasRows(schedule);
}

type Steering = Pick<Quotation, 'algTemplate' | 'rentalFrequency' | 'rateSubsection'>;

/** What the user has to look at again when no schedule comes of it. */
function toMend({ algTemplate, rentalFrequency, rateSubsection }: Steering): Said | undefined {
  const { agreed, agreedRents, agreedRentsInAdvance, segments } = ALGORITHM;
  if ([agreed, agreedRents, agreedRentsInAdvance].some((one) => one === String(algTemplate))) {
    return ['请重新维护约定还款明细!', 'Please go over the agreed repayments again!'];
  }
  const isSegmented = String(algTemplate) === segments || String(rateSubsection) === '1';
  if (!isSegmented && String(rentalFrequency) !== FREQUENCY.once) return undefined;
  return ['请重新维护灵活报价信息!', 'Please go over the segments again!'];
}

export async function createRent({ quotationId, collectionName, ...steering }: Generated & Steering): Promise<boolean> {
  const reply = await generateRent({ id: quotationId, collectionName });
  const mend = toMend(steering);
  return made(Promise.resolve(reply && (mend && !hasRows(reply) ? {} : reply)), mend ?? RENT_NOT_MADE, [
    '生成还款计划成功!',
    'The repayment schedule was made!',
  ]);
}

/** Of a loan that is to be paid out. */
export const createRentLoan = ({ quotationId }: Pick<Generated, 'quotationId'>): Promise<boolean> =>
  made(generate('/api/rent/createGrantRentByParams', { id: quotationId }), RENT_NOT_MADE, RENT_MADE);

/** Of a lessee's quotation or loan. */
export const createLesseeRent = (place: Place): Promise<boolean> =>
  made(generateLesseeRent(place), RENT_NOT_MADE, RENT_MADE);

/** Of a factoring document. */
export const createRentBL = ({
  quotationId,
  collectionName,
  flowType,
}: Generated & { flowType: string }): Promise<boolean> =>
  made(generateFactorRent({ id: quotationId, collectionName, flowType }), NOT_MADE, MADE);

/** Of a quotation for the credit limit `id`; only a failure is told. */
export const createRentBylimitIdFactor = ({ quotationId, id }: { quotationId: string; id: string }) =>
  made(generate(at('createRentBylimitIdFactor', quotationId, { id })), NOT_MADE);

export const createRentThirdAcyclicFactor = ({ quotationId, limitId }: { quotationId: string; limitId: string }) =>
  made(generate(at('createRentThirdAcyclicFactor', quotationId, { limitId })), NOT_MADE, MADE);

/** From the invoices of a contract. */
export const createRentInvoiceInfoFactor = ({ quotationId, contractId }: { quotationId: string; contractId: string }) =>
  made(generate(at('createRentInvoiceInfo', quotationId, { contractId })), NOT_MADE, MADE);

interface OfDocument {
  /** The quotation that was chosen. */
  quotationId: string;
  /** The document that it is for, such as a credit limit, and its version. */
  id: string;
  commitId: string;
}

/** Gives a version of a document its own copy of a quotation. False when there was no answer. */
export async function createQuotationBylimitId({ quotationId, id, commitId }: OfDocument): Promise<boolean> {
  const path = at('createQuotationBylimitId', quotationId, { id, commitId });
  try {
    return Boolean(await strictRequest(path, { once: `quotation of ${commitId}: ${quotationId}` }));
  } catch (error) {
    tellFailure(error);
    return false;
  }
}
