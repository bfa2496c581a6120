/*
 * Renders the dialog that submits work to a next station and, where that station lists
 * participants, to people picked from them. `useNextStations` reads the stations, holds the choice
 * and supplies the props whose OK sends it. Station and people are offered only when the read
 * succeeded and the way isn't already fixed.
 */
import { Form, Select } from 'antd';
import { useEffect, useId } from 'react';
import { Dialog } from '@/components/Dialog';
import { ReadFailure } from '@/components/ReadFailure';
import { trStr } from '@/core/utilsI18n';
import type { OperationPlace } from '../unitPage';
import { Choice } from './Choice';
import { useNextStations } from './useNextStations';
import { warnOf } from './warnings';

/** Submits to a chosen station, and to chosen people there. */
export default function NextParticipant(place: OperationPlace) {
  const stationId = useId();
  // Until the user picks a station, `branch` is the first one, so the people below are its
  // participants. Picking another empties `people`, who belonged to the former station.
  const { next, fixed, branches, branch, people, choosePeople, chooseBranch, dialog } = useNextStations(place, {
    call: 'submit',
  });
  const { processInstId } = place.work;
  // Not awaited, so the warnings don't hold up the dialog. `void` keeps the promise from React,
  // which accepts only a cleanup function from an effect.
  useEffect(() => void warnOf(processInstId), [processInstId]);
  return (
    <Dialog title={trStr('下一岗位操作者选择', 'Who does the next step')} {...dialog}>
      {next.hasFailed && <ReadFailure {...next} />}
      {fixed && <p>{fixed}</p>}
      {!next.hasFailed && !fixed && (
        <>
          <Form layout="vertical">
            <Form.Item htmlFor={stationId} label={trStr('选择下一岗位', 'Next step')}>
              <Select
                id={stationId}
                placeholder={trStr('请选择', 'Please choose')}
                loading={next.isLoading}
                value={branch?.id}
                options={branches.map(({ id, toActivityDefinitionName: name }) => ({ value: id, label: trStr(name) }))}
                onChange={chooseBranch}
              />
            </Form.Item>
          </Form>
          <Choice
            rows={next.value && (branch?.participants ?? [])}
            columns={[
              [['参与者名称', 'Name'], ({ name }) => name],
              [['所属机构', 'Department'], ({ parameters }) => parameters.groupName],
            ]}
            chosen={people}
            onChoose={choosePeople}
            isMultiple={place.operation.attributes.isSingle !== '1'}
          />
        </>
      )}
    </Dialog>
  );
}
