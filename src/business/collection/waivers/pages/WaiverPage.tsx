/*
 * Loads an application by the id in its address, works out what the user may do with it, and hands
 * the form its actions. An editable application is first brought up to what is open today, then
 * saved with the status "applied"; someone else with the right to confirm may then post or return
 * it. Each of these steps ends in reload, which fetches the document and builds the form anew, so
 * that rights and buttons follow the stored state.
 */
import { Button } from 'antd';
import { useRef, useState } from 'react';
import { handleShow } from '@/admin/access/checks';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Page } from '@/components/Page';
import { strict } from '@/core/documents';
import { ask, message } from '@/core/notices';
import { strictRequest, tellFailure } from '@/core/request';
import { replaceRoute } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { leaveFor } from '@/core/unsaved';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { carryOut } from '@/forms/carryOut';
import SysDocument from '@/forms/SysDocument';
import { changeColumn } from '@/lists/columnHelpers';
import type { WrapColumns } from '@/lists/contract';
import { actualAmounts } from '../actualAmounts';
import { objectionToPosting, renewed } from '../posting';
import { areEstimatesOpen, ENTRY, isChosen, isEditable, WAIVERS, type Waiver } from '../records';

const LIST = '/WorkOut/WaiveAndWriteOffApply';

const call = (what: 'post' | 'return', id: string, body: object = {}) =>
  strictRequest(`/api/archive/waiveWriteOff/${what}/${encodeURIComponent(id)}`, { method: 'POST', body });

/** An application to waive or write off, from its first entry to its posting. */
export default function WaiverPage({ location }: ScreenProps) {
  const { uniqueId = '', readonlyPage } = location.query;
  const form = useRef<FormPageHandle>(null);
  // Part of both the look-up's key and the form's key: raising it asks the server again and mounts
  // a fresh form, even though the id is the same.
  const [turn, setTurn] = useState(0);
  const { value: found, ...lookUp } = useLookUp(`${uniqueId} ${turn}`, async () => {
    // The object around the answer lets a new application through: found is set although
    // application is undefined, so the page doesn't go on waiting.
    return { application: uniqueId ? await strict.getDocumentById({ ...WAIVERS, id: uniqueId }) : undefined };
  });
  if (!found) return <Unanswered {...lookUp} />;

  const { application } = found;
  const stored: Waiver = application?.content.formData ?? {};
  const me = signedInUser().currentUser?.id;
  const mayEdit = Boolean(handleShow('WaiveAndWriteOff:pageEdit'));
  const mayConfirm = Boolean(handleShow('verification:verifConfirm'));
  const saveBtnShow = isEditable(stored);
  // An address without readonlyPage opens read-only; editing takes the right, an editable state
  // and the exact text "false".
  const isReadonly = !mayEdit || !saveBtnShow || readonlyPage !== 'false';
  // Whoever created the application or handed it in can't decide on it: mayDecide below is false
  // for them.
  const isOwn = [application?.createdUserId, stored.appliedBy].includes(me);
  const reload = () => setTurn((before) => before + 1);

  const chooseAll = async () => {
    const page = form.current;
    const data: Waiver = page?.getFormData() ?? {};
    if (!page || !data.activationInfo) return;
    // Ticks every row unless all are ticked already, in which case it clears them. With one of
    // three ticked, the first click ticks three and the second none.
    const select = !data.activationInfo.every(isChosen);
    const activationInfo = data.activationInfo.map((row) => ({ ...row, select }));
    const question = { custId: data.custId ?? '', type: data.applyType ?? '', chosen: activationInfo.filter(isChosen) };
    const amounts = await actualAmounts(question, strict);
    // The zeros come before the amounts on purpose: where actualAmounts answers undefined, they
    // replace the sums of the earlier choice, which would otherwise stay in the form.
    await page.updateFormData({ activationInfo, actualWaiveAmt: 0, actualWriteOffAmt: 0, ...amounts });
  };
  // Only the activation table of an editable form gets the button in its heading; other tables
  // keep their columns untouched.
  const wrapColumns: WrapColumns = (columns, { component }) =>
    isReadonly || component.props.widgetData?.label !== 'activationInfo'
      ? columns
      : changeColumn(columns, 'select', (column) => ({
          ...column,
          title: (
            <Button type="link" size="small" onClick={() => void chooseAll().catch(tellFailure)}>
              {trStr('选择', 'Choose')}
            </Button>
          ),
        }));

  const applyForPosting = async () => {
    const page = form.current;
    if (!page) return;
    // Has to come before the objection is asked for, so that the rules judge today's open amounts
    // and not those of the last save.
    await page.updateFormData({ ...(await renewed(page.getFormData())) });
    const data: Waiver = page.getFormData();
    const objection = await objectionToPosting(data);
    if (objection) {
      message.warning(`${trStr(...objection)}${trStr('！', '!')}`);
      return;
    }
    // The former status and applicant are kept, because the new ones have to be in the form before
    // it is saved. If the save fails, they are put back and the form doesn't claim to be handed
    // in.
    const { entryStatus = ENTRY.open, appliedBy } = data;
    await page.updateFormData({ entryStatus: ENTRY.applied, appliedBy: me });
    if (!(await page.saveHandler({ isQuiet: true }))) {
      await page.updateFormData({ entryStatus, appliedBy });
      return;
    }
    message.success(trStr('发布入账申请成功！', 'Handed in for posting!'));
    // A new application gets its id with this save; without it in the address, the reload would
    // open an empty form.
    replaceRoute(location.pathname, { ...location.query, uniqueId: page.state.id });
    reload();
  };
  const autoPosting = async () => {
    const isSure = await ask({
      title: trStr('确定入账吗？', 'Post this?'),
      content: trStr('入账后，应收款和会计分录不能撤回。', 'What is owed and the books are changed for good.'),
    });
    if (!isSure) return;
    await call('post', uniqueId);
    message.success(trStr('入账成功！', 'Posted!'));
    reload();
  };
  const returnApplication = async () => {
    const isDone = await carryOut(
      {
        code: 'WaiveAndWriteBackReason',
        title: ['退回', 'Return'],
        size: 'small',
        props: {
          validate: (page) => {
            // A reason of blanks alone counts as none and keeps the dialog from going on.
            if (String(page.getFormData().backReason ?? '').trim()) return true;
            message.warning(trStr('请输入退回原因！', 'Please say why!'));
            return false;
          },
        },
      },
      ({ backReason }) => call('return', uniqueId, { backReason }),
    );
    // Without a completed return nothing has changed, so there is neither a message nor a reload.
    if (!isDone) return;
    message.success(trStr('退回成功！', 'Returned!'));
    reload();
  };

  return (
    <Page
      name={trStr('申请详情', 'Application')}
      actions={[{ text: trStr('返回', 'Back'), onClick: () => leaveFor(LIST) }]}
    >
      <SysDocument
        key={`${uniqueId} ${turn}`}
        ref={form}
        code="WaiveAndWriteOffInfo"
        id={uniqueId}
        readonlyPage={isReadonly}
        refData={{
          saveBtnShow: saveBtnShow && !isReadonly,
          wrapColumns,
          isEditEstimate: areEstimatesOpen(stored),
          mayDecide: mayConfirm && !isOwn && stored.entryStatus === ENTRY.applied,
        }}
        offered={{ applyForPosting, autoPosting, returnApplication }}
        onDataInit={async ({ id, content }) => {
          // Only a stored application that can be edited is renewed; a read-only one shows the
          // amounts it was saved with.
          if (id && !isReadonly) Object.assign(content.formData, await renewed(content.formData));
        }}
        onDataCreate={({ id }) => {
          // applyForPosting saves with this status and then sets the address and reloads by
          // itself. Doing it here as well would replace the form while that function is still
          // using it.
          if (form.current?.getFormData().entryStatus === ENTRY.applied) return;
          // Its new state may close the estimates.
          if (uniqueId) reload();
          else replaceRoute(location.pathname, { ...location.query, uniqueId: id });
        }}
      />
    </Page>
  );
}
