/*
 * Draws the customer's number in the master as a box that opens `MasterDialog`; the number with
 * which the dialog closes becomes the field's value.
 */
import { SelectBox } from '@/components/SelectBox';
import { openDialog } from '@/core/dialogs';
import { widget } from '@/engine/frame';
import { MasterDialog } from '../MasterDialog';

/** The number under which the group's master knows the customer. */
export const NurelNumberWidget = widget<string>({
  title: ['Nurel客户编号', 'Number in Nurel'],
  draw: ({ value = '', disabled, change, input, props }) => {
    const choose = async () => {
      // Without a stored id this is '', with which the dialog declines to create.
      const id = props.refData._rootComponent?.state.id ?? '';
      const number = await openDialog<string>((close) => (
        <MasterDialog id={id} customer={props.rootFormData} close={close} />
      ));
      // Closing without a number leaves the value as it was.
      if (number) change(number);
    };
    return <SelectBox {...input} text={value} disabled={disabled} onOpen={choose} />;
  },
});
