import { checkCustomerData } from '@/business/customers';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';

const CHECKPOINT = '第一个op保存保理申请';

/** Whether enough is known of who sells. Whoever can complete that is told what is missing, and the user why the step waits. */
export async function isSellerKnown(sellerId: unknown): Promise<boolean> {
  if (!sellerId || (await checkCustomerData(String(sellerId), 'partyRelation', CHECKPOINT))) return true;
  message.warning(
    trStr(
      '卖方信息待补充，已通知相关人员，补充后请再试',
      'The seller’s record isn’t complete; whoever can complete it has been told. Please try again after that',
    ),
  );
  return false;
}
