/** Schedules and plans of the firm's own financing, and the principal plan of factoring loans. */
import {
  AGREED_ROWS,
  type AgreedRow,
  agreedPrincipal,
  createRentBL,
  FREQUENCY,
  faultOfRows,
  type PlanKind,
  payDay,
  REPAYMENT,
  type RentSchedule,
  type ScheduleKind,
  type ScheduleOwner,
} from '@/business/schedules';
import type { BusinessDocument } from '@/core/documents';
import { readAmount, sameAmount, sumOf } from '@/core/money';
import { message } from '@/core/notices';
import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { trStr } from '@/core/utilsI18n';
import { validateFactroAgreedMent } from './planChecks';
import {
  createFactorRent,
  createRepaymentPlan,
  financingRowsIn,
  queryAgreedRepayMentFactorById,
  queryQuotationFactor,
  STAGE,
  saveAgreedRepayMentFactor,
} from './quotationFactor';

/**
 * The stored document calls its rows `rentCell`, whereas the schedules read `rentCells`. A
 * document without a schedule gives undefined, but a schedule without rows gives an empty list, so
 * callers can tell the two apart.
 */
const scheduleIn = (document: BusinessDocument | undefined): RentSchedule | undefined => {
  const schedule = document?.content.rentSchedule as { rentCell?: RentSchedule['rentCells'] } | undefined;
  return schedule && { ...schedule, rentCells: schedule.rentCell ?? [] };
};

/**
 * The id becomes a part of the path, so it is encoded: a slash in it would otherwise split the
 * address.
 */
const at = (call: string, id: string) => `/api/financing/${call}/${encodeURIComponent(id)}`;

/** Of a financing contract; with the `flowType` of the stage also of a withdrawal. */
export const FINANCING: ScheduleKind = {
  title: ['还本付息表', 'Repayment schedule'],
  deposit: ['保证金', 'Deposit'],
  repayment: REPAYMENT,
  documents: { serviceName: 'financing', collectionName: 'financing_repayment_plan' },
  hasInterestDays: true,
  scheduleIn,
  // The reply is a list of which only the first document counts; no reply or an empty list ends as
  // undefined.
  async read({ id }) {
    const [first] = (await strictRequest<BusinessDocument[] | undefined>(at('queryRentById', id))) ?? [];
    return scheduleIn(first);
  },
  // `flowType` is taken out to get its default, the stage of the contract; a withdrawal has to
  // name its own stage.
  async generate({ flowType = STAGE.financing, ...place }) {
    const reply = await createFactorRent({ ...place, flowType });
    // An empty reply is passed on as it is. Otherwise `rentCells` comes last, so that the rows
    // read by `financingRowsIn` win over anything of that name in the schedule.
    return reply && { ...reply.content?.rentSchedule, message: reply.message, rentCells: financingRowsIn(reply) };
  },
  importTo: ({ id, collectionName, flowType = STAGE.financing }: ScheduleOwner) =>
    withQuery(at('importfinancingRent', id), { collectionName, flowType }),
  // The id travels in the body as `quotationId`, not in the address as it does for the import.
  download: ({ id, collectionName }) => ({
    path: withQuery('/api/financing/downLoadRenttessal', { flowType: '10', collectionName, type: '3' }),
    body: { quotationId: id },
  }),
};

const total = (rows: readonly AgreedRow[]) => sumOf(rows, 'agreedPrincipal');
/**
 * Made anew on each call, with the sum of the agreed principal as its total.
 */
const amount = () => ({ ...agreedPrincipal(), total });

/** Contracts of this kind bring their plan along. */
const isGiven = ({ algTemplate }: { algTemplate?: string }) => String(algTemplate) === '0';

/** When the principal of a financing contract is repaid; with the `flowType` of the stage also that of a withdrawal. */
export const PRINCIPAL_PLAN: PlanKind = {
  ...AGREED_ROWS,
  title: ['还本计划', 'Repayment of principal'],
  columns: (record) => [payDay(), amount()].map((column) => ({ ...column, isShown: isGiven(record) })),
  canAdd: (record) => !isGiven(record),
  keepsOne: true,
  // The check gets a copy of the record, and its third argument is set only at the stage of a
  // withdrawal. Without a `flowType` the rows are checked as those of a contract.
  refuses: (rows, record, { flowType }) =>
    validateFactroAgreedMent({ ...record }, rows, flowType === STAGE.withdrawal ? 1 : undefined),
  read: queryAgreedRepayMentFactorById,
  readRecord: async (owner) => (await queryQuotationFactor(owner))?.content.formData,
  save: ({ id, collectionName }, dataSource) => saveAgreedRepayMentFactor({ id, collectionName, dataSource }),
  // The same stage is called `calStage` here. The schedule is made from what is stored, as no rows
  // are handed over, so `save` has to come first.
  generate: ({ id, collectionName, flowType: calStage = STAGE.financing }) =>
    createRepaymentPlan({ id, collectionName, calStage }, trStr('生成成功!', 'The schedule was made!')),
};

/** The same of a factoring loan, or of the contract that it belongs to. */
export const FACTORING_PLAN: PlanKind = {
  ...PRINCIPAL_PLAN,
  title: ['还本明细', 'Repayment of principal'],
  // Replaces the columns of `PRINCIPAL_PLAN`, whose visibility depends on `algTemplate`; here both
  // are there whatever the record says.
  columns: () => [payDay(), amount()],
  canAdd: undefined,
  // The sum is compared first and the days only once it fits, so at most one warning appears.
  // Repayments of 600 and 400.01 fit a loan of 1000.01 but not one of 1000. `principal` stands in
  // only where `loanAmount` is null or undefined; a loan amount of 0 is taken as it is.
  refuses(rows, record) {
    const { loanAmount, principal } = record as { loanAmount?: number; principal?: number };
    const isWhole = sameAmount(total(rows), readAmount(loanAmount ?? principal));
    const fault = isWhole
      ? faultOfRows(rows, { rentalFrequency: FREQUENCY.agreedDays })
      : (['还本明细之和不等于放款金额', 'The repayments don’t add up to the loan'] as const);
    if (fault) message.warning(trStr(...fault));
    return Boolean(fault);
  },
  // The owner's id goes out as `quotationId`, and the stage is that of a factoring loan unless
  // another is named.
  generate: ({ id: quotationId, collectionName, flowType = STAGE.factoringLoan }) =>
    createRentBL({ quotationId, collectionName, flowType }),
};
