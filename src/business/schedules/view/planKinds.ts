/** What differs between the plans that users type: a `PlanTable` draws, checks and saves them. */
import type { EditableColumn } from '@/components/EditableRows';
import { sumOf } from '@/core/money';
import { message } from '@/core/notices';
import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { ownWords, trStr } from '@/core/utilsI18n';
import { listIn } from '@/core/values';
import {
  addRow,
  addSegment,
  changeRow,
  changeSegment,
  type Fault,
  faultOfAdjustment,
  faultOfRows,
  isFixed,
  keyed,
  keyedSegments,
  removeRow,
  removeSegment,
  usesField,
} from '../planRows';
import { algorithmSegmentValidate } from '../quotationChecks';
import type { ScheduleDocument, ScheduleReply } from '../records';
import {
  createLesseeRent,
  createRent,
  importAddress,
  type Place,
  queryAgreedRepayMentById,
  queryAlgorithmItemInfoList,
  saveAgreedRepayMent,
  saveAlgorithmItemInfoList,
  saveRows,
} from '../rent';
import { type AgreedRow, ALGORITHM, FREQUENCY, type Quotation, type Segment } from '../terms';

type Said = readonly [chinese: string, english: string];

export interface PlanOwner extends Place {
  /** Of a loan, whose terms are those of its contract. */
  contractId?: string;
  flowType?: string;
  /** Of a running contract that is being adjusted. */
  loanAmount?: number;
}

export type Options = Readonly<
  Record<'algTemplate' | 'rentalFrequency', NonNullable<EditableColumn<never>['options']>>
>;

export interface PlanKind<R extends object = AgreedRow> {
  title: Said;
  /** The field of the record that holds the rows. */
  field: 'agreedRepayMent' | 'algorithmItemInfo';
  columns: (record: Quotation, options: Options, rows: readonly R[]) => EditableColumn<R>[];
  keyOf: (row: R) => number | undefined;
  /** Gives each row a key of its own. */
  keyed: (rows: readonly R[]) => R[];
  isFixed?: (row: R) => boolean;
  canAdd?: (record: Quotation) => boolean;
  /** Nobody deletes the last row. */
  keepsOne?: boolean;
  add: (rows: readonly R[], record: Quotation) => R[];
  change: (rows: readonly R[], row: R, change: Partial<R>) => R[];
  remove: (rows: readonly R[], row: R) => R[];
  /** A button in each row, which may change it. */
  operation?: (record: Quotation) => { text: string; open: (row: R) => Promise<Partial<R> | undefined> } | undefined;
  /** Whether something is wrong, which it tells. */
  refuses: (rows: readonly R[], record: Quotation, owner: PlanOwner) => boolean;
  read: (owner: PlanOwner) => Promise<readonly R[] | undefined>;
  /** The record whose terms say how the rows count, where it isn't a document of the rent service. */
  readRecord?: (owner: PlanOwner) => Promise<Quotation | undefined>;
  save: (owner: PlanOwner, rows: readonly R[]) => Promise<unknown>;
  /** What follows a save. It tells the user, and answers whether there is a schedule. */
  generate: (owner: PlanOwner, record: Quotation) => Promise<boolean>;
  importTo?: (owner: PlanOwner) => string;
}

const tellFault = (fault: Fault | undefined): boolean => {
  if (fault) message.warning(trStr(...fault));
  return Boolean(fault);
};

const is = (code: unknown, ...codes: string[]) => codes.includes(String(code));

export const payDay = (): EditableColumn<AgreedRow> => ({
  field: 'payDate',
  title: trStr('支付日', 'Due'),
  kind: 'day',
  width: 120,
});
export const agreedPrincipal = (): EditableColumn<AgreedRow> => ({
  field: 'agreedPrincipal',
  title: trStr('约定每期还本金额', 'Agreed principal'),
  kind: 'amount',
  width: 146,
});

/** Which fields count depends on how rents are reckoned, and on whether each row has a pay day of its own. */
function agreedColumns({ algTemplate, rentalFrequency }: Quotation): EditableColumn<AgreedRow>[] {
  const { agreed, agreedRents, agreedRentsInAdvance } = ALGORITHM;
  const terms: EditableColumn<AgreedRow>[] = [
    { field: 'startTerm', title: trStr('开始期数', 'From term'), kind: 'whole', width: 70 },
    { field: 'endTerm', title: trStr('结束期数', 'To term'), kind: 'whole', width: 70 },
  ];
  const interest: EditableColumn<AgreedRow> = {
    field: 'agreedInterest',
    title: trStr('约定每期还息金额', 'Agreed interest'),
    kind: 'amount',
    width: 146,
    isComputed: true,
  };
  const rent: EditableColumn<AgreedRow> = {
    field: 'agreedRent',
    title: trStr('约定每期租金', 'Agreed rent'),
    kind: 'amount',
    width: 146,
    isComputed: true,
  };
  return [
    ...(is(rentalFrequency, FREQUENCY.agreedDays) ? [payDay()] : terms),
    ...(is(algTemplate, agreed) ? [agreedPrincipal(), interest] : []),
    ...(is(algTemplate, agreedRents, agreedRentsInAdvance) ? [rent] : []),
  ];
}

/** What all tables of agreed rows do alike. */
export const AGREED_ROWS = {
  field: 'agreedRepayMent',
  keyOf: ({ key }) => key,
  keyed,
  isFixed,
  add: addRow,
  change: (rows, { key }, change) => changeRow(rows, key, change),
  remove: (rows, { key }) => removeRow(rows, key),
} satisfies Partial<PlanKind>;

/** Agreed repayments of a quotation, a contract or a loan. */
export const AGREED: PlanKind = {
  ...AGREED_ROWS,
  title: ['约定还款明细', 'Agreed repayments'],
  columns: agreedColumns,
  refuses: (rows, record) => tellFault(faultOfRows(rows, record)),
  read: queryAgreedRepayMentById,
  save: ({ id, collectionName }, dataSource) => saveAgreedRepayMent({ id, collectionName, dataSource }),
  generate: ({ id, collectionName }, record) => createRent({ quotationId: id, collectionName, ...steering(record) }),
  importTo: importAddress.agreedRows,
};

const steering = ({ algTemplate, rentalFrequency, rateSubsection }: Quotation) => ({
  algTemplate,
  rentalFrequency,
  rateSubsection,
});

const adjustment = (call: string, id: string) => `/api/rent/${call}/${encodeURIComponent(id)}`;

/** Those of a running contract that is being adjusted, which the owner's `id` names: terms before the adjustment stay. */
export const adjusted = (loanId: string): PlanKind => ({
  ...AGREED,
  columns: (record, options) => [
    {
      field: 'algTemplate',
      title: trStr('租金计算方式', 'Rents by'),
      kind: 'choice',
      width: 130,
      options: options.algTemplate,
      isShown: true,
    },
    ...agreedColumns(record).map((column) =>
      column.field === 'agreedPrincipal'
        ? { ...column, total: (rows: readonly AgreedRow[]) => sumOf(rows, 'agreedPrincipal') }
        : column,
    ),
  ],
  refuses: (rows, contract, { loanAmount }) => tellFault(faultOfAdjustment(rows, contract, { loanAmount })),
  read: ({ id }) =>
    strictRequest(withQuery(adjustment('getContractAdjAgreedRepayMentList', id), { loanId }), {
      method: 'POST',
    }),
  save: ({ id }, rows) => saveRows(adjustment('saveContractAdjAgreedRepayMent', id), rows),
  async generate({ id }) {
    const path = adjustment('contractAdjCreateRent', id);
    const reply = await strictRequest<Partial<ScheduleDocument & ScheduleReply> | undefined>(path, { once: {} });
    const isMade = Boolean(reply?.content?.formData);
    if (isMade) message.success(trStr('生成成功!', 'The schedule was made!'));
    else message.warning(ownWords(reply?.message) || trStr('生成失败!', 'The schedule could not be made!'));
    return isMade;
  },
  importTo: undefined,
});

const OWN_WAYS: readonly string[] = [
  ALGORITHM.segments,
  ALGORITHM.imported,
  ALGORITHM.agreedRents,
  ALGORITHM.agreedRentsInAdvance,
];

/** The segments of a whole term, each with its rate and perhaps its way of reckoning. */
export const SEGMENTS: PlanKind<Segment> = {
  title: ['分段明细', 'Segments'],
  field: 'algorithmItemInfo',
  columns(_, { algTemplate, rentalFrequency }, rows) {
    const own = [
      { field: 'agreedPrincipal', title: trStr('约定每期还本金额', 'Agreed principal'), kind: 'amount' },
      {
        field: 'agreedInterest',
        title: trStr('约定每期还息金额', 'Agreed interest'),
        kind: 'amount',
        isComputed: true,
      },
      { field: 'tolerance', title: trStr('公差', 'Difference'), kind: 'amount' },
      { field: 'commonRatio', title: trStr('公比', 'Ratio'), kind: 'rate' },
    ] as const;
    return [
      { field: 'leasePeriod', title: trStr('租期（月）', 'Months'), kind: 'whole', width: 76 },
      {
        field: 'algTemplate',
        title: trStr('租金计算方式', 'Rents by'),
        kind: 'choice',
        width: 150,
        options: algTemplate.filter(({ value }) => !OWN_WAYS.includes(value)),
      },
      {
        field: 'rentalFrequency',
        title: trStr('租金收取频次', 'Frequency'),
        kind: 'choice',
        width: 110,
        options: rentalFrequency.filter(({ value }) => !is(value, FREQUENCY.agreedDays, FREQUENCY.once)),
      },
      { field: 'annualInterestRate', title: trStr('年利率（%）', 'Rate (%)'), kind: 'rate', width: 86 },
      ...own
        .filter(({ field }) => rows.some((row) => usesField(row, field)))
        .map((column) => ({ ...column, width: 120, isShown: (row: Segment) => !usesField(row, column.field) })),
    ];
  },
  keyOf: ({ index }) => index,
  keyed: keyedSegments,
  keepsOne: true,
  add: addSegment,
  change: (rows, { index }, change) => changeSegment(rows, index, change),
  remove: (rows, { index }) => removeSegment(rows, index),
  operation: ({ rateSubsection, algTemplate }) =>
    is(rateSubsection, '1') || is(algTemplate, ALGORITHM.segments)
      ? {
          text: trStr('利率信息维护', 'Interest rate'),
          open: async (segment) => (await import('./RateDialog')).openRate(segment),
        }
      : undefined,
  refuses: (dataSource, quotation) => algorithmSegmentValidate({ dataSource, quotation: { ...quotation } }),
  read: queryAlgorithmItemInfoList,
  save: ({ id, collectionName }, dataSource) => saveAlgorithmItemInfoList({ id, collectionName, dataSource }),
  generate: AGREED.generate,
};

/** The same of a lessee's quotation or loan, whose schedule another service makes. */
export const ofLessee = <R extends object>(kind: PlanKind<R>): PlanKind<R> => ({ ...kind, generate: createLesseeRent });

/** Rows that came with their record, each with a key. */
export function rowsOf<R extends object>({ field, keyOf, keyed }: PlanKind<R>, record: Quotation): readonly R[] {
  const rows = listIn<R>(record[field]);
  const keys = new Set(rows.map(keyOf));
  return keys.size === rows.length && !keys.has(undefined) ? rows : keyed(rows);
}
