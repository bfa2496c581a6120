import { companiesOf } from '@/business/customers';
import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import { trStr } from '@/core/utilsI18n';
import { Statement } from './view/Statement';

/** Opens the statement of a customer as of a day, such as that on which a waiver was asked for. */
export async function openStatement(custId: string, applyDate = ''): Promise<void> {
  const [company] = await companiesOf([custId]);
  const { custId: custCode, custName } = company?.content.formData ?? {};
  await openDialog<void>((close) => (
    <Dialog size="full" open title={trStr('对账单')} footer={null} onCancel={() => close()}>
      <Statement list="statementOfAccountWaive" isInDialog {...{ custId, custCode, custName, applyDate }} />
    </Dialog>
  ));
}
