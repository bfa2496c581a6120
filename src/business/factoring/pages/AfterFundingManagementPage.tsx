/*
 * Lists the conditions that stay open after a payment and lets permitted users add, edit and
 * delete those added later. Each change first asks the user, then goes through changeAdded, which
 * writes and reads again until the wanted state is found, and ends with a message and a new query
 * of the list. The role and the conditions agreed earlier are looked up before the list is shown.
 * Proof files open in a dialog beside it.
 */
import { useRef, useState } from 'react';
import { judgeRole } from '@/admin/access/checks';
import { paramUtil } from '@/admin/params';
import { Unanswered, useLookUp } from '@/components/lookUp';
import type { FormValues } from '@/core/documents';
import { ask, message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import { AttachmentDialog } from '@/files/attachments/AttachmentDialog';
import { openForm } from '@/forms/openForm';
import type { ListRow, QueryListHandle, WrapColumns } from '@/lists/contract';
import { whereSearched } from '@/lists/guardedActions';
import { QueryList } from '@/lists/QueryList';
import { type Added, addedCondition, agreedLater, changeAdded, getContractInfo, newConditionId } from '../afterFunding';
import { fileOf } from '../riskConditions';

const ROLES = 'roleParameter05';

/** Conditions that contracts have to meet after they were paid out, and the files that prove it. */
export default function AfterFundingManagementPage() {
  const list = useRef<QueryListHandle>(null);
  const [fileId, setFileId] = useState<string>();
  const result = useLookUp(ROLES, async () =>
    judgeRole({
      roleParameter: await paramUtil.get(ROLES),
      userRole: signedInUser().userRole?.flatMap(({ code }) => code ?? []),
    }),
  );
  const agreed = useLookUp('agreed', agreedLater);
  // These returns stand below all hooks, because React needs the same hooks in each render. An
  // empty array of agreed conditions is truthy and lets the page through.
  if (!result.value) return <Unanswered {...result} />;
  if (!agreed.value) return <Unanswered {...agreed} />;
  // Any answer but '-1' brings the edit and delete actions and uploads in the dialog; the proof
  // files can be opened either way.
  const mayChange = result.value !== '-1';
  const refresh = () => list.current?.onQuery({ pageFlag: true });

  // Resolves to true only when the condition was found in the stored list; a missing number, a
  // closed form and a failure all give false.
  const onAddRow = async (): Promise<boolean> => {
    const code = String(list.current?.queryFormData.singleFactorProtocolCode ?? '').trim();
    if (!code) {
      message.warning(
        `${trStr('请输入单个保理协议编号', 'Please enter the number of an agreement')}${whereSearched()}!`,
      );
      return false;
    }
    try {
      const [contract] = await getContractInfo(code);
      // Refuses an unknown number before anything is typed. changeAdded reads the contract again,
      // so it can still turn out to be missing afterwards.
      if (!contract) return refusedAsUnknown();
      const typed = await typeCondition();
      if (!typed) return false;
      // Made once, outside the callbacks: each further try adds the condition under the same id,
      // and the check after the write recognizes it by that id.
      const id = newConditionId();
      const outcome = await changeAdded(
        code,
        (added, formData) => [...added, addedCondition(id, typed, formData)],
        (added) => added.some((one) => one.id === id),
      );
      if (outcome === 'missing') return refusedAsUnknown();
      message.success(trStr('保存成功!', 'Saved!'));
      await refresh();
      return true;
    } catch (failure) {
      tellFailure(failure);
      return false;
    }
  };

  const onSaveRow = async (row: ListRow): Promise<void> => {
    // The id stays out of the form's values and serves to find the condition in whatever list is
    // read later.
    const { id, ...before } = row.unionRiskCondition as Added;
    const typed = await typeCondition(before);
    if (!typed) return;
    // Compares just the typed fields, so a change that somebody else makes to another field
    // doesn't count as a failed save.
    const isSame = (one: Added) => Object.entries(typed).every(([name, value]) => one[name] === value);
    // Somebody else may have deleted it meanwhile.
    let isThere = false;
    const outcome = await changeAdded(
      codeOf(row),
      (added) => added.map((one) => (one.id === id ? { ...one, ...typed } : one)),
      (added) => {
        // A deleted condition ends the tries as well: mapping over the list would never bring it
        // back. isThere keeps what the last read found, which the outcome alone doesn't tell.
        const own = added.find((one) => one.id === id);
        isThere = Boolean(own);
        return !own || isSame(own);
      },
    );
    // 'same' counts as saved here, since the stored values already equal the typed ones.
    if (outcome === 'missing' || !isThere) message.warning(trStr('数据不存在!', 'It is gone!'));
    else message.success(trStr('保存成功!', 'Saved!'));
    await refresh();
  };

  const onDeleteRow = async (row: ListRow): Promise<void> => {
    const { id, conditions = '' } = row.unionRiskCondition as Added;
    const title = trStr('确定删除该风险条件吗？', 'Delete this condition?');
    if (!(await ask({ title, content: conditions, okButtonProps: { danger: true } }))) return;
    // Both callbacks match id as well as uniqueId; if they differed, a condition could be left
    // over that the check still finds, and the tries would run out.
    const outcome = await changeAdded(
      codeOf(row),
      (added) => added.filter((one) => one.id !== id && one.uniqueId !== id),
      (added) => !added.some((one) => one.id === id || one.uniqueId === id),
    );
    // 'same' means that the first read no longer found the condition, so somebody else was
    // quicker.
    if (outcome === 'changed') message.success(trStr('删除成功!', 'Deleted!'));
    else message.warning(trStr('数据不存在!', 'It is gone!'));
    await refresh();
  };

  // Editing and deleting are offered just for rows with isNew '1', the mark that addedCondition
  // sets, because changeAdded touches only the list of added conditions.
  const wrapColumns: WrapColumns = (columns) => [
    ...columns,
    actionsColumn(mayChange ? 190 : 90, (row) => [
      { text: trStr('证明文件', 'Proof'), onClick: () => setFileId(String(row.conditionId)) },
      ...(mayChange && row.isNew === '1'
        ? [
            { text: trStr('编辑', 'Edit'), onClick: () => onSaveRow(row) },
            { text: trStr('删除', 'Delete'), onClick: () => onDeleteRow(row) },
          ]
        : []),
    ]),
  ];

  return (
    <>
      <QueryList
        ref={list}
        queryCode="afterFundingManagement"
        serviceName="archive"
        noAddButton
        noRemoveButton
        hideOperationColumn
        hideSelection
        wrapColumns={wrapColumns}
        appendData={{ riskCondsTwo: { riskConditionListObjcet: agreed.value } }}
        offered={{ onAddRow, onSaveRow: sayIsSaved, mayChange }}
      />
      {fileId && (
        <AttachmentDialog
          condition={{ ...fileOf({ id: fileId }), flowID: fileId }}
          isReadOnlyPage
          alwaysAllowUpload={mayChange}
          onClose={() => {
            setFileId(undefined);
            // Files may have changed in the dialog, so the rows are queried again; nothing waits
            // for the answer.
            void refresh();
          }}
        />
      )}
    </>
  );
}

/** For templates with a button for that. */
const sayIsSaved = () =>
  message.info(trStr('每次修改均已即时保存', 'Each change is saved at once: there is nothing left to save'));

const codeOf = ({ singleFactorProtocolCode }: ListRow) => String(singleFactorProtocolCode);

/**
 * Returns false itself, so that onAddRow can warn and stop in one statement.
 */
function refusedAsUnknown(): false {
  message.warning(trStr('请确认单个保理协议编号输入正确!', 'There is no such agreement: please check its number!'));
  return false;
}

async function typeCondition(before?: FormValues): Promise<FormValues | undefined> {
  const filled = await openForm({
    code: 'afterFundingCondition',
    service: 'contract',
    title: ['放款后风险条件', 'Condition after the payment'],
    values: before,
    isLoose: true,
  });
  if (!filled) return undefined;
  // Picks two fields, whatever else the form hands back. The result is spread over a stored
  // condition, where other fields could overwrite its id or its marks.
  const { conditions, responsible } = filled.formData;
  return { conditions, responsible };
}
