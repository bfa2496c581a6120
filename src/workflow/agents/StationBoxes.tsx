/*
 * Limits an agency to one process and, if wanted, to one of its stations. Both choices are kept as
 * ids in the surrounding form, so this must be rendered inside a `Form`, and the form's owner has
 * to read them from the whole store. The names shown in the boxes come from the definition, which
 * is looked up by the process id. The station is picked from that same definition, so the process
 * comes first.
 */
import { Form } from 'antd';
import { useState } from 'react';
import { Dialog } from '@/components/Dialog';
import { Field } from '@/components/Fields';
import { later } from '@/components/later';
import { useLookUp } from '@/components/lookUp';
import { SelectBox } from '@/components/SelectBox';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { readPicture } from '../monitor/reading';
import { ProcessDefinitionPicker } from '../pickers/ProcessDefinitionPicker';
import { callEngine, dataIn } from '../service';

const ActivityDefPicker = later(() => import('../monitor/ActivityDefPicker'));

/** For which process, and for which station of it, an agent acts; for all without. */
export function StationBoxes() {
  const form = Form.useFormInstance();
  // No field is registered under this name, and without `preserve` the watch would report only
  // registered fields and stay undefined.
  const procDefId: string | undefined = Form.useWatch('procDefId', { form, preserve: true });
  const actDefId: string | undefined = Form.useWatch('actDefId', { form, preserve: true });
  // Names the picker that is open; one state for both means that they can't be open together.
  const [open, setOpen] = useState<'process' | 'station'>();
  const { value } = useLookUp(procDefId, () => readDefinition(procDefId ?? ''));
  // Undefined while the definition is loading or when the id isn't among its stations; the box
  // then shows the id itself.
  const station = value?.stations.find(({ defId }) => defId === actDefId);
  const close = () => setOpen(undefined);
  // The form merges the change into its values. Choosing a station passes `actDefId` alone and
  // keeps the process, while choosing a process passes `actDefId` as undefined, because a station
  // of the former process would not belong to the new one.
  const choose = (change: { procDefId?: string; actDefId?: string }) => {
    form.setFieldsValue(change);
    close();
  };
  return (
    <>
      <Field label={trStr('流程名称', 'Process')}>
        <SelectBox
          aria-label={trStr('流程名称', 'Process')}
          placeholder={trStr('全部流程', 'All processes')}
          text={(procDefId && trStr(value?.definition.name ?? procDefId)) || ''}
          onOpen={() => setOpen('process')}
        />
      </Field>
      <Field label={trStr('岗位', 'Station')}>
        <SelectBox
          aria-label={trStr('岗位', 'Station')}
          placeholder={trStr('全部岗位', 'All stations')}
          text={(actDefId && trStr(station?.name ?? actDefId)) || ''}
          onOpen={() =>
            procDefId ? setOpen('station') : message.warning(trStr('请先选择流程', 'Please choose the process first'))
          }
        />
      </Field>
      {open === 'process' && (
        <ProcessDefinitionPicker
          closeModal={(chosen) => (chosen ? choose({ procDefId: chosen.id, actDefId: undefined }) : close())}
        />
      )}
      {open === 'station' && value && (
        <Dialog size="full" open title={trStr('选择岗位', 'Choose a station')} footer={null} onCancel={close}>
          <ActivityDefPicker
            processId={value.definition.version}
            flowstate={0}
            chosenId={actDefId}
            onOk={({ defId }) => choose({ actDefId: defId })}
          />
        </Dialog>
      )}
    </>
  );
}

/**
 * The definition is picked by its exact id from the rows that come back. Its version is needed to
 * read the picture with the stations, so the two calls can't run side by side. Without a match the
 * result is undefined and no picture is read.
 */
async function readDefinition(id: string) {
  const found = await dataIn(callEngine('getProdefList', { defId: id, page: 1, pageSize: 10 }));
  const definition = found?.dataArray.find((one) => one.id === id);
  return definition && { definition, stations: (await readPicture(definition.version, 0)).mainActs };
}
