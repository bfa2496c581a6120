import type { FormValues } from '@/core/documents';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { STAYS } from '@/core/request';
import { writeInSteps } from '@/core/steps';
import { trStr } from '@/core/utilsI18n';
import { openForm } from '@/forms/openForm';
import { nextSerial } from '../../params';
import { type Account, type AccountDocument, PortalAccount } from '../PortalAccount';

export type Customer = Pick<Account, 'custId' | 'custCode' | 'custName'>;

/** A company or a person, by the id that all its documents name. */
export async function readCustomer(custId: string): Promise<Customer | undefined> {
  for (const collectionName of ['customer_basic_info_res', 'customer_person_info_res']) {
    const found = await strict.getDocumentByUniqueId({ collectionName, serviceName: 'customer', id: custId }, STAYS);
    const { custId: custCode, custName } = found?.content?.formData ?? {};
    if (custCode) return { custId, custCode: String(custCode), custName: String(custName) };
  }
}

const form = { code: 'SystemAccount', service: 'customer' };

/** Makes an account for somebody who acts for the customer. Resolves with whether there is one more. */
export async function createAccount(customer: Customer): Promise<boolean> {
  const own = new PortalAccount({ content: { formData: { ...customer, account: '' } } });
  const onCreate = async ({ formData }: { formData: FormValues }) => {
    const { custCode } = customer;
    const account =
      own.data.account || custCode + (await nextSerial(`customerAccount$${custCode}`, '000', { stays: true }));
    own.change({ ...formData, account });
    await writeInSteps([own.store(), ...(await own.complete())]);
    message.success(
      trStr(`账户 ${account} 已创建，激活后可以登录`, `${account} was created; activate it to let it in`),
    );
    return own.id;
  };
  const title = [`新建账户—${customer.custName}`, `New account — ${customer.custName}`] as const;
  await openForm({ ...form, title, values: { ...customer }, props: { onCreate } });
  // The document may be there though its user isn't: it shows, and can be finished.
  return Boolean(own.id);
}

/** Shows an account and, unless it is read-only, lets its holder's data be changed. */
export async function openAccount(document: AccountDocument, readonly: boolean): Promise<boolean> {
  const own = new PortalAccount(document);
  const onModify = async (_: string, { formData }: { formData: FormValues }) => {
    own.change(formData);
    await writeInSteps([...(own.data.userId ? [own.changeUser()] : []), own.store(), ...(await own.complete())]);
    message.success(trStr('保存成功', 'Saved'));
  };
  const { account } = document.content.formData;
  const title = [`账户—${account}`, `Account — ${account}`] as const;
  return Boolean(await openForm({ ...form, id: document.id, title, readonly, props: { onModify } }));
}
