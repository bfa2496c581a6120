/*
 * Lets the user tick customers and mark whether they hand in documents, for the yearly review as
 * well as for customers added later. The process definition decides the list field, the form code
 * and how completion is recorded. The stored choice and the rows on offer are looked up together,
 * and the rows on offer replace the stored list while the step can be edited. Marks change the
 * form's data only; saving then stores them, clears the document lists and reopens the step for
 * the papers.
 */
import { Alert } from 'antd';
import { useMemo, useRef } from 'react';
import { deleteCustomerDocumentList, wrapColumnsRealControl } from '@/business/customers';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { isPhone } from '@/core/device';
import type { FormValues } from '@/core/documents';
import { offer } from '@/core/expressions';
import { resetInnerListId } from '@/core/ids';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { useHandedPage } from '@/engine/handed';
import { storedQuery } from '@/engine/rules/otherDocuments';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { reopenSteps } from '@/workflow/unit/reopenSteps';
import { useUnit } from '@/workflow/unit/useUnit';
import { listKindOf, PAPERS } from '../../documents/handingIn';
import { CHOICE, choiceField, FLOW } from '../../records';
import { type ChoiceRow, findChoice, marked, offeredRows } from '../customerChoice';
import { checkCustomerProhibitedRelationship } from '../stoppedParties';

/** How the list `custAccount` asks for the accounts of the customer whose row it is opened for. */
const accountsOf = (lists: ReturnType<typeof useHandedPage>) =>
  offer(() => {
    const { formData } = (lists.custAccount?.props.widgetData ?? {}) as { formData?: FormValues };
    const accounts = { collectionName: 'customer_systemAccount_info', serviceName: 'credit' };
    return storedQuery(accounts, 'creditorAccountQuery', { custId: formData?.custId ?? '' });
  });

/** The choice goes on: the application has these customers already. */
const warned = wrapColumnsRealControl({ stopped: 'warned', customerOf: ({ content }) => content?.formData.custId });

/** Who of the customers hands in documents this time. */
export default function CustomerChoicePage(place: UnitPlace) {
  const { context, isReadonly, guide, setContext } = useUnit(place);
  const { processDefinitionId: procDefId, processInstId: procInstId } = place.taskGuideData;
  const isAddition = procDefId === FLOW.addition;
  const field = choiceField(procDefId);
  const applyId = String(context.value?.applyId ?? '');
  const form = useRef<FormPageHandle>(null);
  const lists = useHandedPage({ applyId, readonlyPage: isReadonly });
  const refData = useMemo(
    () => ({ _page: lists, creditorAccountQuery: accountsOf(lists), wrapColumnsRealControl: warned }),
    [lists],
  );
  // There is no question until the context is there. The customer list is part of it, so a changed
  // list makes a different question: for 'apply1' in an editable step with an emptied list it is
  // 'apply1,false,[]'.
  const question = context.value && [applyId, isReadonly, JSON.stringify(context.value.customerList)].join();
  // A read-only step doesn't ask for rows, as it shows the stored document as it is.
  const offered = useLookUp(question, async () => {
    const [choice, rows] = await Promise.all([
      findChoice(applyId),
      isReadonly ? undefined : offeredRows({ procDefId, procInstId, applyId }),
    ]);
    // `rows` stays undefined when none were asked for or offered, which the check below tells
    // apart from an empty list.
    return { id: choice?.uniqueId, rows: rows && resetInnerListId(rows) };
  });
  if (!offered.value) return <Unanswered {...(context.hasFailed ? context : offered)} />;
  const { id, rows } = offered.value;
  // Reading needs a stored choice, editing needs rows. An empty array passes as truthy, so an
  // addition without new customers still reaches the form and can be saved.
  if (isReadonly ? !id : !rows) {
    return (
      <Nothing>
        {isReadonly
          ? trStr('没有选择过客户资料', 'Nothing was chosen here')
          : trStr('请先保存额度信息', 'Please save the limits first')}
      </Nothing>
    );
  }

  // Makes the handler for one of the two buttons: `mark(true)` for those who hand in documents,
  // `mark(false)` for those who don't. Ticks and rows are read at the click, not when the page
  // renders.
  const mark = (handsIn: boolean) => async () => {
    const list = lists[field];
    const chosen = (list?.state.selectedRows ?? []).map(({ content }) => String(content?.formData.custId));
    // Without a tick nothing is changed; on phones the list is also switched to selecting, so that
    // the user can tick at once.
    if (!chosen.length) {
      message.warning(trStr('请先勾选客户！', 'Please tick the customers first!'));
      if (isPhone()) list?.setState({ isSelectingMode: true });
      return;
    }
    // The rows come from the form and not from `rows`, which is what the page started with: marks
    // set earlier and not yet saved would be lost otherwise.
    const shown = (form.current?.getFormData()[field] ?? []) as ChoiceRow[];
    form.current?.formChangeHandler({ [field]: resetInnerListId(marked(shown, chosen, handsIn)) });
    // The rows are new ones: nothing is ticked any more, and the next mark is for others.
    list?.setState({ selectedRows: [], selectedRowKeys: [] });
  };
  /**
   * The record is found by the process, and whoever hands in nothing any more has no list. The user also learns of customers
   * whom the firm gave up.
   */
  const isDone = async (page: FormPageHandle) => {
    // These steps run in order, and a failure in an awaited one keeps the page from reporting the
    // step as complete. The check for given-up customers comes last and isn't awaited: its failure
    // is told, but doesn't hold up completion.
    if (isAddition) await setContext({ addChooseUniqueId: page.state.id });
    await deleteCustomerDocumentList(applyId, listKindOf(procDefId));
    await reopenSteps(place, [PAPERS]);
    checkCustomerProhibitedRelationship(applyId).catch(tellFailure);
    return true;
  };
  return (
    <>
      {isAddition && rows?.length === 0 && (
        <Alert
          banner
          type="info"
          title={trStr(
            '没有新加入的客户，直接保存即可',
            'No customer has joined the limits: save, and this step is complete',
          )}
        />
      )}
      <SysDocument
        ref={form as never}
        code={isAddition ? 'AddCreditCustomerInfo' : 'AnnualCreditCustomerInfo'}
        serviceName={CHOICE.serviceName}
        id={id}
        initFormData={id ? undefined : { [field]: rows }}
        // A step that has ended shows what was chosen then.
        onDataInit={({ content }) => {
          // `initFormData` is left out once a document is stored, so this is where the rows on
          // offer get into an existing one. The other fields keep their stored values.
          if (!isReadonly) content.formData[field] = rows;
        }}
        appendData={{ applyId }}
        refData={refData}
        readonlyPage={isReadonly}
        buttonOnClick={{
          onDefined: mark(true),
          onRemove: mark(false),
          // It completes the step, which needs what is chosen here.
          checkCustomerProhibitedRelationship: () => form.current?.saveHandler(),
        }}
        autoCompleteBusinessUnitWhenSave={isDone}
        {...guide}
      />
    </>
  );
}
