/*
 * Goes through customers and has a message sent for each that names a primaryMG but no actual
 * controller. The text, in Chinese and English, is made by a function that can also be called
 * alone with a name and receivers.
 */
import { sendMessage } from '@/home/messages/service';
import type { CompanyDocument } from './records';

/** Whoever looks after a customer whose actual controller nobody knows is asked to find out. */
export async function askForControllers(customers: readonly CompanyDocument[]): Promise<void> {
  // The messages go out one after the other. If one fails, the customers behind it get none in
  // this call.
  for (const { content } of customers) {
    const { custName = '', realControlPerson, primaryMG } = content.formData;
    // Without a primaryMG there is nobody to write to, so the customer is passed over.
    if (!realControlPerson && primaryMG) await sendMessageLimit(custName, [primaryMG]);
  }
}

export const sendMessageLimit = (name: string, receivers: readonly string[]) =>
  sendMessage({
    title: `客户${name}信息待补充`,
    content: `请维护客户${name}下的实际控制人`,
    enTitle: `Complete customer ${name}`,
    enContent: 'Please complete Actual Controller',
    messageType: 'completeCustomerData',
    recvUserIdList: receivers,
  });
