/**
 * Makes quotations and repayment schedules. Whoever may change a document may have its schedule made; nobody writes one by
 * hand.
 */
import { changeable, demandPress } from '@backend/business/schedules/asking';
import { importSchedule } from '@backend/business/schedules/importing';
import { shownSchedule } from '@backend/business/schedules/quotations';
import { scheduleFrom, scheduleOf } from '@backend/business/schedules/schedule';
import { readAgreedRows, scheduleSheet, withPaid } from '@backend/business/schedules/sheets';
import {
  cellsSoFar,
  generate,
  identified,
  isOfFactoring,
  LOANS,
  orMessage,
  SCHEDULES,
  scheduleDocumentOf,
  scheduleInForce,
  storeSchedule,
  taxIn,
  taxOf,
  termsOf,
} from '@backend/business/schedules/storedSchedules';
import { XLSX } from '@backend/office/sheets';
import {
  answering,
  bodyOf,
  collection,
  inSpace,
  rowsIn,
  unprocessable,
  uploaded,
  value,
  writable,
} from '@backend/server/calls';
import { Bytes, type Call, ok, type Routes, type Stored } from '@backend/server/contract';
import { historyOf, need, save, withFields } from '@backend/store/versions';
import { runningRecords } from '@backend/workflow/records';
import { worksOn } from '@backend/workflow/sight';
import { type RentSchedule, ROW, type ScheduleDocument } from '@/business/schedules/records';
import type { AgreedRow, ScheduleTerms } from '@/business/schedules/terms';
import { dayOf, getDateDiff } from '@/core/dateUtil';
import { readAmount, sumOf } from '@/core/money';
import { generateStarted, STARTS, startedLoan } from '../startedSchedules';

/** Customers read and download what they owe; making it is for the staff. */
export const callers = {
  'GET /api/rent/queryRentById/:id': 'everybody',
  'GET /api/rent/downLoadRent/:id': 'everybody',
  others: 'staff',
} as const;

const OF_LIMITS = 'limit_quotation_collection';
/** They are tried out where they are kept. */
const QUOTATIONS = 'quotation_collection';

const ofQuotation = (call: Call) => {
  demandPress(call);
  const name = 'quotation_collection';
  return generate(call.internals.store, name, changeable(call, name), call.user.id);
};

/** Manufacturers' deals stand apart, but are asked for by the same calls: the document tells which it is. */
const placed = (call: Call): Call => {
  const isLessee = call.internals.store.find(inSpace('manufacturer:', collection(call)), call.params.id ?? '');
  return isLessee ? { ...call, params: { ...call.params, service: 'manufacturer' } } : call;
};

const made = (call: Call) => {
  demandPress(call);
  const owner = changeable(call);
  return generate(call.internals.store, collection(call), owner, call.user.id);
};

/** Takes over the schedule of a workbook. What was paid already stands in it as it was. */
const imported = (asked: Call) =>
  answering(() => {
    const call = placed(asked);
    const { store } = call.internals;
    return importSchedule(call, (named, cellsFor) => {
      // The workbook of a rent start is for its loan.
      const isStart = collection(call) === STARTS;
      const owner = isStart ? startedLoan(store, named) : named;
      const terms = termsOf(store, isStart ? LOANS : collection(call), owner);
      const before = cellsSoFar(store, owner.id);
      const kept = withPaid(identified(cellsFor(readAmount(terms.principal)), owner.id, before), before);
      const schedule = scheduleFrom(kept, taxIn(store, collection(call), owner), terms);
      return ok(storeSchedule(store, owner, schedule, call.user.id).content.rentSchedule);
    });
  });

/** Others go by what is in force; a step that is at work on a schedule names its process, and sees what it tries out. */
function shownTo({ store, internals, params, query, user }: Call): ScheduleDocument | undefined {
  const flowId = query.get('flowId') ?? '';
  const isTried =
    Boolean(store.find(QUOTATIONS, params.id ?? '')) ||
    runningRecords(internals.store).some(({ id }) => id === flowId && worksOn({ store: internals.store, user }, id));
  return (isTried ? scheduleDocumentOf : scheduleInForce)(store, params.id);
}

const workbook = async (call: Call) => {
  const cells = shownTo(call)?.content.rentSchedule.rentCells ?? [];
  if (!cells.length) throw unprocessable('请先生成租金表！ / There is no schedule yet!');
  const { store } = call.internals;
  const owner = store.find(call.query.get('collectionName') ?? '', call.params.id ?? '')?.content.formData ?? {};
  return new Bytes(await scheduleSheet(call, cells, isOfFactoring(store, owner)), XLSX);
};

/** The calculator has columns for what is due at the payout, which schedules have rows for. */
function withFees({ rentCells, ...schedule }: RentSchedule): RentSchedule {
  const dueAs = (row: number) =>
    sumOf(
      rentCells.filter(({ term }) => term === row),
      'chargeAmount',
    ) || undefined;
  const due = { handlingFee: dueAs(ROW.charge), margin: dueAs(ROW.deposit) };
  return { ...schedule, rentCells: rentCells.map((cell) => (cell.term === ROW.loanDay ? { ...cell, ...due } : cell)) };
}

/** Rows that belong to the terms of a document. */
const rowsOf = (field: 'agreedRepayMent' | 'algorithmItemInfo') => ({
  read: (call: Call) => call.store.find(collection(placed(call)), call.params.id ?? '')?.content.formData[field] ?? [],
  write(asked: Call) {
    const call = placed(asked);
    if (!Array.isArray(call.body)) throw unprocessable('应为明细列表 / A list of rows is expected');
    const rows = rowsIn<AgreedRow>(call.body).map((row) =>
      row.payDate ? { ...row, payDate: dayOf(row.payDate) } : row,
    );
    save(call.store, writable(call), withFields(changeable(call), { [field]: rows }), call.user.id);
    return {};
  },
});
const agreed = rowsOf('agreedRepayMent');
const segments = rowsOf('algorithmItemInfo');

function byParams(call: Call) {
  const id = String(bodyOf(call).id);
  const name = ['contract_loan_info', 'quotation_collection'].find((one) => call.store.find(one, id));
  return generate(call.internals.store, name ?? '', changeable(call, name, id), call.user.id);
}

export const routes: Routes = {
  /** The quotation of one version of a limit; another choice for the same version takes its place. */
  'GET /api/rent/createQuotationBylimitId/:quotationId': (call) => {
    demandPress(call);
    const { store, user, params } = call;
    const limitUniqueId = value(call, 'id');
    const limitCommitId = value(call, 'commitId');
    const chosen = store.find('quotation_collection', params.quotationId ?? '');
    if (!chosen) throw unprocessable('报价不存在 / There is no such quotation');
    const before = store
      .all(OF_LIMITS)
      .find(
        ({ content: { formData } }) =>
          formData.limitUniqueId === limitUniqueId && formData.limitCommitId === limitCommitId,
      );
    const formData = { ...chosen.content.formData, pricingUniqueId: chosen.uniqueId, limitUniqueId, limitCommitId };
    return save(store, OF_LIMITS, { id: before?.id, content: { ...chosen.content, formData } }, user.id);
  },

  'GET /api/rent/agreedRepayMent/:id': agreed.read,
  'POST /api/rent/saveAgreedRepayMent/:id': agreed.write,
  'GET /api/rent/queryAlgorithmItemInfoList/:id': segments.read,
  'POST /api/rent/saveAlgorithmItemInfoList/:id': segments.write,

  'GET /api/rent/queryRentById/:id': (call) => shownSchedule(call.store, call.params.id ?? '', shownTo(call)),
  'GET /api/rent/queryRentByQuotation/:id': (call) => {
    const commitId = value(call, 'quotationCommitId');
    const isIt = ({ content }: Stored) =>
      content.quotationId === call.params.id && content.quotationCommitId === commitId;
    return call.store.all(historyOf(SCHEDULES)).findLast(isIt) ?? call.store.all(SCHEDULES).find(isIt);
  },

  'GET /api/rent/downLoadRent/:id': workbook,
  /** Manufacturers' plans are read as documents. */
  'GET /api/price/queryRentById/:id': (call) => {
    const found = shownTo(call);
    if (!found) return [];
    const rentSchedule = shownSchedule(call.internals.store, call.params.id ?? '', found);
    return [{ ...found, content: { ...found.content, rentSchedule } }];
  },
  'POST /api/price/downLoadRentManufacturer/:id': workbook,
  'POST /api/rent/importAgreed/:id': (call) =>
    answering(async () => {
      const { algTemplate } = changeable(placed(call)).content.formData;
      return ok(await readAgreedRows(call.store, (await uploaded(call)).file, algTemplate));
    }),
  'POST /api/rent/importRent/:id': imported,
  'POST /api/rent/importfactorRent/:id': imported,

  /** Of a lessee's quotation or loan, among the deals of manufacturers. */
  'GET /api/price/createRent/:id': (call) => made({ ...call, params: { ...call.params, service: 'manufacturer' } }),
  'GET /api/rent/createRent/:id': made,
  'GET /api/rent/createFactorRent/:id': made,
  /** Of a quotation for a limit, by its own terms. */
  'GET /api/rent/createRentBylimitIdFactor/:id': ofQuotation,
  'GET /api/rent/createRentThirdAcyclicFactor/:id': ofQuotation,
  /** Of a loan that is applied for, or of its quotation. */
  'POST /api/rent/createGrantRentByParams': byParams,
  'POST /api/rent/createRentByParams': byParams,
  /** Renews the schedule of the loan whose rent starts, from the application as it was saved. */
  'POST /api/rent/createStartingRent': (call) =>
    generateStarted(call.internals.store, changeable(call, STARTS, String(bodyOf(call).id)), call.user.id),

  /** The schedule of a contract: that of its first payment. */
  'GET /api/rent/:contractId': ({ store, params }) => {
    const loan = store
      .all('contract_loan_info_res')
      .find(({ content }) => content.formData.contractId === params.contractId);
    return scheduleInForce(store, loan?.id)?.content.rentSchedule ?? { rentCells: [] };
  },
  /** What it would be on other terms; nothing is stored. */
  'POST /api/rent/new': (call) => {
    const contract = need(call.store.find('contract_main_info', value(call, 'contractId')));
    const terms = { ...termsOf(call.store, 'contract_main_info', contract), ...bodyOf(call) };
    return orMessage(() => scheduleOf(terms, taxOf(call.store, contract.content.formData)));
  },

  /** Tries terms out; nothing is stored. Times come with their offset: the day that was picked counts. */
  'POST /api/rent/calculate': (call) => {
    const { startDate, endDate, leasePeriod, ...terms } = bodyOf(call);
    const [start, end] = [startDate, endDate].map((time) => String(time ?? '').slice(0, 10));
    const { store } = call.internals;
    const whole = { ...terms, startDate: start, leasePeriod: leasePeriod || getDateDiff('months', start, end) };
    return orMessage(() => withFees(scheduleOf(whole as ScheduleTerms, taxOf(store, terms))));
  },
};
