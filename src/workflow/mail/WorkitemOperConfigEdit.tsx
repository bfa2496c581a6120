/*
 * Shows the form of one configuration, new or stored, as the address's query says. `validate`
 * reads the form's current data, warns and answers false if the process is missing or already has
 * a configuration. The second check asks the server, so it runs only after the first has passed.
 */
import { useRef } from 'react';
import { Page } from '@/components/Page';
import { strict, whereForm } from '@/core/documents';
import { message } from '@/core/notices';
import type { ScreenProps } from '@/core/routing/routes';
import { leaveFor } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { SysDocument } from '@/forms/SysDocument';

/** What can be answered by mail in one process. Each process has one such configuration. */
export default function WorkitemOperConfigEdit({ location }: ScreenProps) {
  // Query values are text, hence the comparison with 'true' below rather than a test for truth.
  const { isAdd, id } = location.query;
  const form = useRef<FormPageHandle>(null);
  const validate = async (page: FormPageHandle): Promise<boolean> => {
    const { flowDefId, flowName } = page.state.currentFormData;
    if (!flowDefId) {
      message.warning(trStr('流程标识不能为空！', 'The process definition must not be empty'));
      return false;
    }
    // A stored configuration skips the search for duplicates.
    if (isAdd !== 'true') return true;
    // No match passes, since `every` holds for an empty array. One match with another id than the
    // page's fails.
    const found = await strict.getDocumentsByCondition({
      payLoad: {
        collectionName: 'process_workitem_oper_info',
        serviceName: 'credit',
        searchFactors: whereForm({ flowDefId }),
      },
    });
    // Saved once, a new configuration finds itself.
    if (found.every(({ uniqueId }) => uniqueId === page.state.id)) return true;
    message.warning(trStr(`${flowName}按钮配置已存在！`, `"${trStr(String(flowName))}" has a configuration already`));
    return false;
  };
  return (
    <Page
      name={trStr('审批按钮配置', 'Operations by mail')}
      actions={[{ text: trStr('返回', 'Back'), onClick: () => leaveFor('/MailApprove/ProcessWorkitemOper') }]}
    >
      <SysDocument ref={form} key={id} code="ProcessWorkitemOper" serviceName="archive" id={id} validate={validate} />
    </Page>
  );
}
