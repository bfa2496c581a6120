import { openDialog } from '@/core/dialogs';
import { ProcessDrawer, type ShownProcess } from './ProcessDrawer';

/** Shows how far a process has come, in front of whatever is open. */
export const openProcess = (process: ShownProcess, history: string) =>
  openDialog((close) => <ProcessDrawer process={process} history={history} onClose={() => close()} />);
