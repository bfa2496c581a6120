/*
 * Asks for the interest rate of one segment in a dialog and resolves with the form's values.
 * Cancelling resolves with nothing.
 */
import type { FormInstance } from 'antd';
import { useRef } from 'react';
import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import { trStr } from '@/core/utilsI18n';
import { AdvancedSearchForm } from '@/lists/AdvancedSearchForm';
import type { Segment } from '../terms';

/** The interest rate of a segment; nothing when the user leaves it as it is. */
export const openRate = (segment: Segment): Promise<Segment | undefined> =>
  openDialog<Segment>((close) => <RateDialog segment={segment} close={close} />);

function RateDialog({ segment, close }: { segment: Segment; close: (changed?: Segment) => void }) {
  const form = useRef<FormInstance>(null);
  // A failed validation becomes undefined, so the dialog stays open for another try.
  const confirm = async () => {
    // What is wrong stands at its field.
    const values = await form.current?.validateFields().catch(() => undefined);
    // The values are passed on as they are, not merged with the segment that was given: the caller
    // gets what the form holds.
    if (values) close(values as Segment);
  };
  // An index of 0 is kept; only a missing one becomes 1.
  return (
    <Dialog
      size="form"
      open
      title={trStr('信息维护', 'Interest rate')}
      onCancel={() => close()}
      actions={[{ text: trStr('确定', 'OK'), kind: 'main', onClick: confirm }]}
    >
      <AdvancedSearchForm ref={form} index={segment.index ?? 1} initFormData={segment as object} />
    </Dialog>
  );
}
