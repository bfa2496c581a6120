/** The schedule of a contract, or what the calculator has made of the terms that somebody tried. */
import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import type { RentCell, ScheduleReply } from '../records';
import type { ScheduleTerms } from '../terms';

/** Older calls answer days in pieces. */
interface SplitDay {
  year: number;
  monthOfYear: number;
  dayOfMonth: number;
}

type OlderReply =
  | ''
  | (Omit<ScheduleReply, 'rentCells'> & {
      rentCells?: (Omit<RentCell, 'payDate'> & { payDate?: SplitDay | string })[];
    });

const dayIn = (day: SplitDay | string | undefined) =>
  typeof day === 'object' ? `${day.year}-${day.monthOfYear}-${day.dayOfMonth}` : day;

const withDays = (reply: OlderReply | undefined): ScheduleReply | '' =>
  reply ? { ...reply, rentCells: reply.rentCells?.map((cell) => ({ ...cell, payDate: dayIn(cell.payDate) })) } : '';

const state: { rentInfo?: ScheduleReply | '' } = {};

const rent = serviceModel('rent', state, ({ ask }) => ({
  /** That of the contract's payment. */
  fetchRent: ask(
    ({ contractId }: { contractId: string }) =>
      strictRequest<OlderReply>(withQuery(`/api/rent/${encodeURIComponent(contractId)}`, { type: 'contractId' })),
    { keep: (reply) => ({ rentInfo: withDays(reply) }) },
  ),
  /** What it would be on other terms. */
  createRent: ask(
    ({ contractId, param }: { contractId: string; param: ScheduleTerms }) =>
      strictRequest<OlderReply>(withQuery('/api/rent/new', { contractId }), { method: 'POST', body: param }),
    { keep: (reply) => ({ rentInfo: withDays(reply) }) },
  ),
  /** Resolves with the schedule, or with the reason why there is none. */
  calculate: ask(
    (terms: ScheduleTerms & { startDate: string; endDate?: string }) =>
      strictRequest<ScheduleReply>('/api/rent/calculate', { method: 'POST', body: terms }),
    { keep: 'rentInfo' },
  ),
}));

declare module '@/core/store' {
  interface Models {
    rent: ShapeOf<typeof rent>;
  }
}
export default rent;
