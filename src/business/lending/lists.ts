import { message } from '@/core/notices';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import type { ListRoute } from '@/lists/contract';

const begin = (process: string) => () => navigate(`/taskguide/start/${process}`);

export const lists: ListRoute[] = [
  {
    path: '/Loan/LendProcess',
    title: ['放款申请', 'Loan applications'],
    list: 'lendProcessQuery',
    service: 'contract',
    hide: ['add', 'remove', 'operations'],
    single: true,
    authority: 'staff',
    link: {
      column: 'loanNum',
      opens: async ({ id = '', custName }) => (await import('@/business/schedules')).openSchedule(id, String(custName)),
    },
    handlers: {
      lendOnLease: begin('loanApprovalProcess'),
      lendOnFactoring: begin('loanApprovalFactoring'),
      /** For whoever holds the application; the server says so to others. */
      async createSchedule(list) {
        const [loan] = list.state.selectedRows;
        if (!loan?.id || loan.isPaidOut) {
          return void message.warning(trStr('请先勾选申请中的放款！', 'Please tick a loan that is still applied for!'));
        }
        const { dispatch } = await import('@/core/store');
        await dispatch({ type: 'loan/creatRent', id: loan.id });
      },
    },
  },
];
