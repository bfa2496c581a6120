/** Bills that were entered by hand are related to what they are for. */
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { pickDocuments } from '@/lists/pickDocuments';
import { agreed, relateBill } from './billService';
import type { BillRow } from './orders';
import { canBe } from './records';

export const isToRelate = (bill: BillRow): boolean => bill.isMatch === '0' && canBe(bill, 'relate');

/** Several amounts due can be picked; each is covered by as much as it and the bill have left. */
export async function relate(bill: BillRow): Promise<boolean> {
  const { id } = bill;
  const picked = await pickDocuments({
    list: 'relateAccountReceivable',
    service: 'contract',
    title: ['关联应收款', 'What the bill is for'],
    props: {
      refData: { record: bill },
      getDocumentsBySqlCodeParamObject: () => ({
        collectionName: 'account_receivable',
        serviceName: 'contract',
        configCode: 'relateAccountReceivable',
        bodyObject: { kvMap: { '$$:billId': id } },
      }),
    },
  });
  if (!picked) return false;
  for (const { debtId, paymentType } of picked) agreed(await relateBill(id, { debtId, paymentType }));
  message.success(trStr('关联成功', 'Related'));
  return true;
}
