/** The programme of a manufacturer, who brings the lessees of its devices: small practices, each with its own quotation. */
import type { LesseeLoan, LesseeQuotation, PlannedRow } from '@/business/manufacturers/records';
import { multiply } from '@/core/money';
import { day, idOf } from './records';

export const programme = {
  id: 'project9',
  name: '拓研超声设备厂商合作项目',
  manufacturer: 'cust1007',
  limit: 'limit9',
  line: 10_000_000,
};

/** One that the firm gave up. It is there for the cases at a limit. */
export const formerProgramme = { id: 'moreproject1', name: '医疗设备厂商合作项目', manufacturer: 'morecust1' };

const PLACES = ['无锡', '常州', '镇江', '扬州', '南通'];
const PRACTICES = ['仁康诊所', '惠民门诊部', '康宁体检中心', '同心妇科诊所', '博雅儿科诊所'];

export interface Lessee {
  id: string;
  name: string;
  amount: number;
  project: string;
  lease: string;
  loan?: string;
}

export const lessees = PLACES.flatMap((place) => PRACTICES.map((practice) => place + practice)).map(
  (name, at): Lessee => ({
    id: idOf('quotation', programme.id, at),
    name,
    amount: 200_000,
    project: programme.id,
    /** Each of them leases one device. */
    lease: idOf('lease', programme.id, at),
    /** The first ones have asked for their loans. */
    ...(at < 2 && { loan: idOf('loan', programme.id, at) }),
  }),
);

export interface Lent extends Lessee {
  loan: string;
  /** Since when the first rent is due; nothing was paid of it. */
  late: number;
  /** All rents were paid on their days. */
  isPaidUp?: true;
  isBoughtBack?: true;
}

export const lent = (
  [
    ['泰州和顺诊所', { late: 89 }],
    ['泰州新安诊所', { late: 90 }],
    ['湖州德康诊所', { late: 400, isPaidUp: true }],
    ['湖州百草诊所', { late: 150, isBoughtBack: true }],
  ] as const
).map(
  ([name, more], at): Lent => ({
    id: `morequotation${at + 1}`,
    name,
    amount: 120_000,
    project: formerProgramme.id,
    lease: `morelease${at + 1}`,
    loan: `moreloan${at + 1}`,
    ...more,
  }),
);

const DEVICE = { leasesName: '便携式彩色超声诊断仪', modelLeaseItem: 'TY-U60' };

export const deviceOf = ({ id, project, amount }: Lessee) => ({
  ...{ projectUniqueId: project, projectQuotationUniqueId: id, ...DEVICE },
  ...{ unitPrice: amount, count0: 1 },
});

/** Rents every thirty days, so that the days late are the same on whatever day the data are loaded. */
const TERMS = 12;
const paidOut = ({ late }: Lent) => -late - 30;

export const quotationOf = (lessee: Lessee | Lent): LesseeQuotation => ({
  ...{ projectUniqueId: lessee.project, custName: lessee.name, selectQuotationCode: '24期等额本息' },
  ...{ assetsAmount: lessee.amount, principal: lessee.amount, leasePeriodStr: '24', annualInterestRate: 6.5 },
  ...{
    chargeAmount: multiply(lessee.amount, 0.01),
    serverAmount: multiply(lessee.amount, 0.005),
    ...DEVICE,
    count0: 1,
    unitPrice: lessee.amount,
  },
  ...('late' in lessee && {
    ...{ selectQuotationCode: '12期等额本金', startDate: day(paidOut(lessee)) },
    ...{ algTemplate: '2', rentalFrequency: '100', leasePeriodStr: '12' },
    agreedRepayMent: Array.from({ length: TERMS }, (_, at) => ({
      ...{ key: at, startTerm: at + 1, endTerm: at + 1, payDate: day(paidOut(lessee) + 30 * (at + 1)) },
    })),
  }),
});

/** The lessee pays a handling fee, and the firm a service fee to the manufacturer. */
const planned = ({ id, amount }: Lessee, planCollOrExpDate: string): PlannedRow[] =>
  (
    [
      ['2', '1', 0.01],
      ['3', '2', 0.005],
    ] as const
  ).map(([collOrExpType, collectOrExpend, share]) => ({
    uniqueId: `${id}charge${collOrExpType}`,
    collOrExpType,
    collectOrExpend,
    planCollOrExpAmount: multiply(amount, share),
    planCollOrExpDate,
  }));

export const loanOf = (lessee: Lessee | Lent): LesseeLoan => {
  const on = 'late' in lessee ? day(paidOut(lessee)) : day(7);
  return {
    ...{ projectUniqueId: lessee.project, projectQuotationUniqueId: lessee.id, custName: lessee.name },
    ...{ loanAmount: lessee.amount, estimateLoanDate: on, zeroRentAndCharge: planned(lessee, on) },
    ...('late' in lessee && { actualLoanDate: on }),
  };
};
