/*
 * Turns a yes-or-no decision into the choice between two branches whose ids stand in the
 * attributes of the process. The shared hook supplies the possible stations, the chosen branch and
 * people and the props of the dialog; this component only decides what to show. A fixed text from
 * the hook takes the place of the whole choice.
 */
import { Form, Radio } from 'antd';
import { Dialog } from '@/components/Dialog';
import { Nothing } from '@/components/Nothing';
import { ReadFailure } from '@/components/ReadFailure';
import { trStr } from '@/core/utilsI18n';
import type { OperationPlace } from '../unitPage';
import { Choice } from './Choice';
import { useNextStations } from './useNextStations';

/** Asks whether a step is needed, and who does it. The process names its two ways in its attributes. */
export default function Branch(place: OperationPlace) {
  const { selectUserBranchId, selectUserBranchId2, ifAssetManage, isSinge } =
    place.work.processInstanceEntity.attributes;
  // Both ids are needed, one for yes and one for no. If either is missing or empty, a notice about
  // the process definition is shown, and the hook is told so.
  const isPossible = Boolean(selectUserBranchId && selectUserBranchId2);
  // A filled ifAssetManage goes before the yes branch as the first one: with "b2" there and "b1"
  // in selectUserBranchId the hook gets "b2", without it "b1".
  const { next, fixed, branches, branch, people, choosePeople, chooseBranch, dialog } = useNextStations(place, {
    call: 'submitBranch',
    first: ifAssetManage || selectUserBranchId,
    isPossible,
  });
  // The name of the yes station words the title and the question. It is empty until the branches
  // have arrived, or when yes isn't among them, and the title then falls back to the name of the
  // operation.
  const asked = branches.find(({ id }) => id === selectUserBranchId)?.toActivityDefinitionName ?? '';
  return (
    <Dialog title={trStr(asked || place.operation.name)} {...dialog}>
      {!isPossible && (
        <Nothing>
          {trStr(
            '请在流程定义中配置选择提交人的分支！',
            'The process definition does not say which step is to be decided on!',
          )}
        </Nothing>
      )}
      {next.hasFailed && <ReadFailure {...next} />}
      {fixed && <p>{fixed}</p>}
      {next.value && !fixed && (
        <>
          <Form layout="vertical">
            <Form.Item label={trStr(`是否需要${asked}`, `Is "${trStr(asked)}" needed?`)}>
              <Radio.Group
                value={branch?.id}
                onChange={({ target }) => chooseBranch(String(target.value))}
                // Some cases leave no choice, such as an amount that one person alone can't grant.
                options={[
                  { value: selectUserBranchId, label: trStr('是', 'Yes') },
                  { value: selectUserBranchId2, label: trStr('否', 'No') },
                ].map((way) => ({ ...way, disabled: !branches.some(({ id }) => id === way.value) }))}
              />
            </Form.Item>
          </Form>
          {branch && branch.participants.length > 0 && (
            <Choice
              rows={branch.participants}
              columns={[[[branch.toActivityDefinitionName], ({ name }) => name]]}
              chosen={people}
              onChoose={choosePeople}
              isMultiple={isSinge === '0'}
            />
          )}
        </>
      )}
    </Dialog>
  );
}
