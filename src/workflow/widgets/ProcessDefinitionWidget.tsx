/*
 * A form field whose value is a process name picked in a dialog. The choice first fills the fields
 * mapped in the settings, then becomes the field's own value.
 */
import { mapValues } from 'lodash-es';
import { SelectBox } from '@/components/SelectBox';
import { openDialog } from '@/core/dialogs';
import { trStr } from '@/core/utilsI18n';
import { widget } from '@/engine/frame';
import { fillRecord } from '@/engine/mapping';
import { pickedDocument } from '@/forms/widgets/parts/declared';
import type { ListedDefinition } from '../calls';
import { ProcessDefinitionPicker } from '../pickers/ProcessDefinitionPicker';

/** The name of a process, chosen among all that are defined. Its definition fills the fields that `mapValues` names. */
export const ProcessDefinitionWidget = widget<string>({
  title: ['流程定义', 'Process definition'],
  settings: { mapValues: pickedDocument.mapValues },
  draw: ({ value = '', disabled, change, config, input, props }) => {
    const choose = async () => {
      const chosen = await openDialog<ListedDefinition>((close) => <ProcessDefinitionPicker closeModal={close} />);
      // Closing the picker without a choice leaves the value and the mapped fields as they were.
      if (!chosen) return;
      // The keys stay and the values are looked up: a setting { a: 'name' } becomes { a:
      // chosen.name }.
      fillRecord(
        props,
        mapValues(config.mapValues as Record<string, keyof ListedDefinition>, (field) => chosen[field]),
      );
      change(chosen.name);
    };
    return <SelectBox {...input} text={trStr(value)} disabled={disabled} onOpen={choose} />;
  },
  asText: (value) => value && trStr(value),
});
