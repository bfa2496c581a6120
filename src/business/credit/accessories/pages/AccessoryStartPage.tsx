import type { ScreenProps } from '@/core/routing/routes';
import { FlowStartPage } from '@/workflow/start/pages/FlowStartPage';

/** The contracts that secure a limit are drawn up once it is in force. */
export default function AccessoryStartPage({ route }: ScreenProps) {
  return <FlowStartPage procDefId="contractAccessoryProcess:contractAccessoryProcess" title={route.title} />;
}
