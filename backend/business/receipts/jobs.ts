/*
 * Two jobs, one that books bank payments and one that reminds of rents falling due. Both first
 * read the store and collect their work as a list, then write it inside a single `store.together`,
 * and return a sentence that counts the list. The bookings and notices are written in the name of
 * the user that the job runs as.
 */
import { notify } from '@backend/home/notices';
import type { Jobs } from '@backend/server/contract';
import { managerOf, managersOf } from '@backend/server/customers';
import { isActive } from '@backend/workflow/people';
import dayjs from 'dayjs';
import { type Debt, openOf } from '@/business/receipts/receivables';
import { isRent } from '@/business/schedules/records';
import { bookInstruction, unbookedInstructions } from './payments';
import { nameOfDue } from './receivables';

/**
 * In days, and both ends count: on 1 March the rents due from 1 March up to and including 31 March
 * are announced.
 */
const AHEAD = 30;

export const jobs: Jobs = {
  bookPayments: {
    name: '银行付款成功入账',
    run({ internals: { store }, now, user }) {
      // `bookInstruction` throws on an instruction that can still be cancelled, so what is booked
      // has to come from this list. It leaves out a payment made today until tomorrow afternoon.
      const paid = unbookedInstructions(store, now());
      store.together(() => {
        for (const { payment, instruction } of paid) {
          bookInstruction(store, payment, instruction, { now: now(), by: user.id });
        }
      });
      return `已入账${paid.length}笔付款`;
    },
  },
  rentReminder: {
    name: '提醒客户经理未来30天到期的租金',
    run: ({ internals: { store }, now, user }) => {
      // Days written as YYYY-MM-DD sort as texts just as they do in the calendar, which is why the
      // filter below compares strings.
      const [from, until] = [dayjs(now()), dayjs(now()).add(AHEAD, 'day')].map((day) => day.format('YYYY-MM-DD'));
      const due = store.all('account_receivable').flatMap(({ content }) => {
        // The rents of a loan whose money the bank hasn't paid out can still move to other days or
        // vanish.
        if (content.awaitsPayout) return [];
        const { custId, custName } = content.formData as Record<'custId' | 'custName', string>;
        // Whoever left the firm would remind nobody.
        const active = managersOf(store, custId).find((id) => isActive(store, id));
        // Where none of the managers is active, the notice goes to the one `managerOf` names.
        const manager = active ?? String(managerOf(store, content.formData));
        return ((content.debt ?? []) as Debt[])
          .filter(isRent)
          .filter(({ planCollectDate: day }) => String(from) <= day && day <= String(until))
          .filter((debt) => openOf(debt) > 0)
          .map((debt) => ({ ...debt, custName, manager }));
      });
      store.together(() => {
        for (const debt of due) {
          const { custName, manager, planCollectDate, planCollectAmount } = debt;
          const [name, english] = nameOfDue(debt);
          const notice = {
            receivers: [manager],
            title: '租金即将到期',
            enTitle: 'A rent falls due',
            content: `${custName}${name}租金${planCollectAmount}元于${planCollectDate}到期。`,
            enContent: `${custName}: ${planCollectAmount} yuan for ${english} fall due on ${planCollectDate}.`,
          };
          notify(store, notice, { by: user.id, at: now() });
        }
      });
      return `已提醒${due.length}笔租金`;
    },
  },
};
