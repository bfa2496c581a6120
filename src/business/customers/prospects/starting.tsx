/*
 * Starts the approval of a prospect from a small dialog. The entered credit code leads to the
 * stored prospect, `prospectWithCode` refuses if there is none or if an approval is running, and
 * only then is the process created. The id of its context passes from `save` to `onSaved`, which
 * opens the workspace.
 */
import { Input } from 'antd';
import { keptBy } from '@/admin/templates';
import { Field } from '@/components/Fields';
import { openRecord } from '@/components/RecordDialog';
import { type BusinessDocument, strict, where } from '@/core/documents';
import { RequestFailure } from '@/core/request';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { taskGuide } from '@/workflow/guide';
import { CREDIT_CODE, PROSPECT } from './records';

interface Asked {
  unifiedSocialCreditCode: string;
}

const APPROVAL = 'businessOpportunityClient:businessOpportunityClient';

/** Asks for a prospect by its credit code and starts its approval, of which there is one at a time. */
export function startForCompany(): void {
  // Shared by the two callbacks below. It stays empty until a process is made, and `onSaved`
  // navigates only when it is filled.
  let taskGuideContextId = '';
  openRecord<Asked>({
    title: trStr('流程发起', 'Start a process'),
    size: 'small',
    saveText: trStr('确认', 'Confirm'),
    save: async ({ unifiedSocialCreditCode: licenseNum }, once) => {
      const { uniqueId, content } = await prospectWithCode(licenseNum);
      const { custName } = content.formData;
      // `businessCustId` is also the key by which `prospectWithCode` finds a running process, so
      // the two names must change together.
      const context = { businessCustId: uniqueId, custName, licenseNum };
      const made = await taskGuide.create(undefined, { procDefId: APPROVAL, context, once });
      // Throwing here keeps the id from being set for a process that wasn't made.
      if (made.response.code !== 'success') throw new RequestFailure('refused', { told: true });
      taskGuideContextId = made.taskGuideContextId;
    },
    // Phones open this process here only: it isn't among those that their own workspace shows whole.
    onSaved: () => taskGuideContextId && navigate('/taskguide/embeddedWorkSpace/workspace', { taskGuideContextId }),
    fields: (
      <Field
        name="unifiedSocialCreditCode"
        label={trStr('统一社会信用代码', 'Credit code')}
        rules={[
          { required: true, message: trStr('请输入统一社会信用代码', 'Enter the credit code') },
          { pattern: CREDIT_CODE, message: trStr('请输入正确的统一社会信用代码', 'This is no credit code') },
        ]}
      >
        <Input maxLength={18} autoFocus />
      </Field>
    ),
  });
}

async function prospectWithCode(licenseNum: string): Promise<BusinessDocument> {
  const place = await keptBy('businessCustBasicInfo', PROSPECT);
  // Only the first match is used, even if several prospects hold the code.
  const [prospect] = await strict.getDocuments({ ...place, condition: { licenseNum } });
  if (!prospect) refuse('没有该统一社会信用代码的商机客户，请先新增', 'No prospect has this credit code: add it first');
  // Sought by the prospect's `uniqueId` and not by its code. One hit in state 'R' is enough to
  // refuse.
  const running = await taskGuide.searchProcInstContextByCondition({
    searchFactors: where({ 'content.formData.businessCustId': prospect.uniqueId, 'content.flowState': 'R' }),
  });
  if (running.length) refuse('该客户已有正在进行的同类流程！', 'Such a process is under way already!');
  return prospect;
}

/**
 * The return type `never` tells the compiler that nothing runs after a refusal, so `prospect`
 * counts as found below the check.
 */
function refuse(...said: [chinese: string, english: string]): never {
  throw new RequestFailure('refused', { said: trStr(...said) });
}
