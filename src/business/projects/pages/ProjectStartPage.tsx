import type { ScreenProps } from '@/core/routing/routes';
import { FlowStartPage } from '@/workflow/start/pages/FlowStartPage';
import { mayBegin } from '../starting';

const LOANS = ['loanApprovalProcess', 'loanApprovalFactoring'];

/** Starts a project for a customer, or a payout on a contract; whoever does is warned of doubtful customers. */
export default function ProjectStartPage({ location, route }: ScreenProps) {
  const key = location.pathname.split('/').at(-1) ?? '';
  const process = `${key}:${key}`;
  return (
    <FlowStartPage
      procDefId={process}
      title={route.title}
      beforeCreateValid={({ records }) => mayBegin(process, records[0], !LOANS.includes(key))}
    />
  );
}
