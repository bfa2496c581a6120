import type { ScreenProps } from '@/core/routing/routes';
import { FlowStartPage } from '@/workflow/start/pages/FlowStartPage';

/** Starts a drawdown from a limit in force of which something is left. */
export default function DrawdownStartPage({ route }: ScreenProps) {
  return <FlowStartPage procDefId="drawdown:drawdown" title={route.title} takesOnlyRow />;
}
