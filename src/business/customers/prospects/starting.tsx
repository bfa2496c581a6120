import { Input } from 'antd';
import { Field } from '@/components/Fields';
import { openRecord } from '@/components/RecordDialog';
import { type BusinessDocument, strictInPlace as strict } from '@/core/documents';
import { RequestFailure } from '@/core/request';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { COMPANY, type Company } from '../records';
import { CREDIT_CODE } from './records';

interface Asked {
  unifiedSocialCreditCode: string;
}

/** Asks for a company by its credit code, and leads to what can be started for it. */
export function startForCompany(): void {
  let found: BusinessDocument<Company> | undefined;
  openRecord<Asked>({
    title: trStr('流程发起', 'Start a process'),
    size: 'small',
    saveText: trStr('确认', 'Confirm'),
    save: async ({ unifiedSocialCreditCode }) => {
      found = await companyWithCode(unifiedSocialCreditCode);
    },
    onSaved: () => {
      const { uniqueId: id, content } = found as BusinessDocument<Company>;
      navigate('/taskguide/startForCustomer', {}, { customer: { id, name: content.formData.custName } });
    },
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

async function companyWithCode(code: string): Promise<BusinessDocument<Company>> {
  const released = { ...COMPANY, collectionName: `${COMPANY.collectionName}_res` };
  for (const field of ['licenseNum', 'publicInstitutionCode']) {
    const [company] = await strict.getDocuments<BusinessDocument<Company>>({
      ...released,
      condition: { [field]: code },
    });
    if (company) return company;
  }
  throw new RequestFailure('refused', {
    said: trStr(
      '该企业还不是已发布的客户，请先在客户列表中建立并发布',
      'This company is no released customer yet: add and release it in the list of customers first',
    ),
  });
}
