/*
 * Opens a dialog around the opinion form and turns its outcome into a boolean. Confirming saves
 * through the form's ref, and the dialog closes with true only once that save reports success;
 * closing it in another way gives no value, which becomes false.
 */
import { useRef } from 'react';
import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import { trStr } from '@/core/utilsI18n';
import { useSending } from '../dialogs/useSending';
import type { ContextId, Operation, WorkItem } from '../records';
import { OpinionForm, type OpinionFormHandle } from './OpinionForm';

interface Asked {
  work: WorkItem;
  /** The unit whose opinion it is. */
  unit: ContextId;
  operation: Operation;
}

/** Asks for the station's opinion and saves it. False when the user closes the dialog. */
export const askForOpinion = async (asked: Asked): Promise<boolean> =>
  Boolean(await openDialog<true>((close) => <OpinionDialog {...asked} close={close} />));

function OpinionDialog({ work, unit, operation, close }: Asked & { close: (isGiven?: true) => void }) {
  const form = useRef<OpinionFormHandle>(null);
  const sending = useSending(async () => {
    // A falsy result, from a save that didn't go through or a ref that isn't set, leaves the
    // dialog open with the form in it.
    if (await form.current?.save({ isQuiet: true })) close(true);
  });
  return (
    <Dialog
      size="form"
      open
      title={trStr('岗位意见', 'Your opinion')}
      okText={trStr('继续', 'Continue')}
      onCancel={() => close()}
      {...sending}
    >
      <OpinionForm ref={form} work={work} contextId={unit} operation={operation} />
    </Dialog>
  );
}
