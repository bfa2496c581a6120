/** How the workflow's own dialogs send their operation: once, and then to the page that shows what became of it. */
import { showResult } from '../models/taskguide';
import type { EngineReply, OperationResult } from '../records';
import type { OperationPlace } from '../unitPage';

export async function performThen(
  { operation, perform, onCancel }: OperationPlace,
  gathered: Record<string, unknown>,
  send: () => Promise<EngineReply<OperationResult>>,
): Promise<boolean> {
  let reply: EngineReply<OperationResult> = {};
  const isDone = await perform(gathered, async () => {
    reply = await send();
    return reply;
  });
  if (!isDone) return false;
  onCancel();
  showResult(operation.contextId, reply);
  return true;
}
