/** What differs between the schedules that a `ScheduleTable` shows. Another area brings a row of its own. */
import type { BusinessDocument } from '@/core/documents';
import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import type { RentSchedule, ScheduleDocument, ScheduleReply } from '../records';
import {
  generateFactorRent,
  generateLesseeRent,
  generateRent,
  importAddress,
  type Place,
  queryCashFlow,
  queryRentByQuotation,
} from '../rent';

type Said = readonly [chinese: string, english: string];

/** The quotation, contract or loan whose schedule it is. */
export interface ScheduleOwner extends Place {
  /** The kind of process or contract, which some services ask for. */
  flowType?: string;
  /** The process that is at work on it: others see the schedule in force. */
  flowId?: string;
}

export interface ScheduleKind {
  title: Said;
  deposit: Said;
  /** What is due each term, where it is no rent. */
  repayment?: Said;
  /** The parameter type that names its charges. */
  chargeType?: 'chargeType' | 'factorChargeType';
  /** Where its documents are, from which finished steps and released versions are read. */
  documents: { serviceName: string; collectionName: string };
  read: (owner: ScheduleOwner) => Promise<RentSchedule | undefined>;
  /** That of one version of the record; found by the version's id otherwise. */
  readVersion?: (of: { quotationId: string; quotationCommitId: string }) => Promise<BusinessDocument | undefined>;
  /** Undefined after a failure that the user was told of. */
  generate?: (owner: ScheduleOwner) => Promise<ScheduleReply | undefined>;
  importTo?: (owner: ScheduleOwner) => string;
  /** The request that answers the workbook. */
  download: (owner: ScheduleOwner) => { path: string; body?: object };
  /** Where a document holds its rows under another name. */
  scheduleIn?: (document: BusinessDocument) => RentSchedule | undefined;
  /** Its interest is reckoned by days, which are counted. */
  hasInterestDays?: boolean;
}

/** Of the firm's own loans. */
export const REPAYMENT: Said = ['本息合计', 'Repayment'];
const DEPOSIT: Said = ['押金', 'Deposit'];
const MARGIN: Said = ['保证金', 'Deposit'];
const OF_RENTS = { serviceName: 'rent', collectionName: 'rent_collection' };

const download = ({ id, collectionName, flowType = '', flowId = '' }: ScheduleOwner) => ({
  path: withQuery(`/api/rent/downLoadRent/${encodeURIComponent(id)}`, { flowType, collectionName, flowId }),
});

/** Of quotations, lease contracts and their loans. */
export const RENTS: ScheduleKind = {
  title: ['租金支付表', 'Rent schedule'],
  deposit: DEPOSIT,
  chargeType: 'chargeType',
  documents: OF_RENTS,
  read: queryCashFlow,
  readVersion: queryRentByQuotation,
  generate: generateRent,
  importTo: importAddress.schedule,
  download,
};

/** Of factoring contracts and their loans. */
export const FACTORING: ScheduleKind = {
  ...RENTS,
  title: ['还款计划表', 'Repayment schedule'],
  deposit: MARGIN,
  chargeType: 'factorChargeType',
  generate: generateFactorRent,
  importTo: ({ flowType = '', ...place }) => importAddress.factoringSchedule({ ...place, flowType }),
};

/** By the kinds of business that the terms are for; one of them is "lease". */
export const kindOfTerms = (terms: object): ScheduleKind => {
  const kinds = [(terms as { businessType?: string | string[] }).businessType ?? 'lease'].flat();
  return kinds.includes('lease') ? RENTS : FACTORING;
};

/** Of the lessees in manufacturers' projects. */
export const MANUFACTURER: ScheduleKind = {
  ...RENTS,
  generate: generateLesseeRent,
  async read({ id, flowId = '' }) {
    const path = withQuery(`/api/price/queryRentById/${encodeURIComponent(id)}`, { flowId });
    const [first] = (await strictRequest<ScheduleDocument[] | undefined>(path)) ?? [];
    return first?.content.rentSchedule;
  },
  download: ({ id, collectionName, flowId = '' }) => ({
    path: withQuery(`/api/price/downLoadRentManufacturer/${encodeURIComponent(id)}`, {
      ...{ flowType: '1', collectionName, flowId },
    }),
    body: { quotationId: id },
  }),
};
