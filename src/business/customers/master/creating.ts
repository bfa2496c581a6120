/*
 * Asks the user, creates the customer in the master and then stores a note of it in the credit
 * service. The creation stands first in `writeInSteps`, because the note copies what the creation
 * left in `created`. A refusal by the master is kept in `objection` and told in its own way, while
 * other failures of the steps go to `tellFailure`. Neither reaches the caller as an exception: it
 * gets the number, or undefined.
 */
import { type Manner, strict } from '@/core/documents';
import { ask, message } from '@/core/notices';
import { RequestFailure, tellFailure } from '@/core/request';
import { writeInSteps } from '@/core/steps';
import { halvesOf, trStr } from '@/core/utilsI18n';
import { sendMessage } from '@/home/messages/service';
import type { Company, CustomerId } from '../records';
import { createNurelCustomer, isSuccess } from './calls';

/** Creates the customer in the group's master when the user agrees; answers its number there. */
export async function createNurelInfo(custId: CustomerId, customer: Company): Promise<string | undefined> {
  const agrees = await ask({
    title: trStr('是否确认创建Nurel客户？', 'Create this customer in Nurel?'),
    okText: trStr('确认', 'Create'),
  });
  return agrees ? createCustInNurel(custId, customer) : undefined;
}

async function createCustInNurel(custId: CustomerId, customer: Company): Promise<string | undefined> {
  let created: { NurelId?: string } = {};
  /** What Nurel has against the customer. */
  let objection: string | undefined;
  const create = async (how: Manner) => {
    const reply = await createNurelCustomer({ custId }, how);
    if (!isSuccess(reply)) {
      // A refusal without a reason becomes '', since further down only undefined means that the
      // master didn't refuse.
      objection = reply.response?.message ?? '';
      // The throw makes the step fail; the catch below then goes by `objection`, not by the kind
      // of error.
      throw new RequestFailure('refused', { said: objection, code: reply.code });
    }
    created = reply.response ?? {};
  };
  // `created` is read when this step runs, not when it is defined, so it holds the number by then.
  // `custId` follows the spread, so one in the reply can't replace it.
  const note = (how: Manner) =>
    strict.createDocument(
      {
        serviceName: 'credit',
        schema: { uniqueCode: 'NurelCustInfo', content: { collectionName: 'Nurel_info_collection' } },
        content: { formData: { ...created, custId, isSuccessful: '1' } },
      },
      how,
    );
  try {
    await writeInSteps([
      { name: trStr('Nurel客户', 'customer in Nurel'), write: create },
      { name: trStr('创建记录', 'note of it'), write: note },
    ]);
  } catch (error) {
    if (objection === undefined) tellFailure(error);
    else tellObjection(customer, objection);
  }
  // If only the note fails, the number is still answered, as `created` was filled before.
  return created.NurelId;
}

/** The user also finds it among the messages, and can complete the customer's data later. */
function tellObjection({ custName = '', custEnglishName = '' }: Company, objection: string): void {
  const said = trStr('Nurel 客户创建失败，请重新维护!', 'Nurel did not take the customer, please complete its data!');
  // A missing half becomes '', so both languages have a text.
  const [content = '', enContent = ''] = halvesOf(objection);
  message.error(`${said}(${trStr(content, enContent)})`);
  // Not awaited: the error is shown regardless, and a message that can't be sent only reaches the
  // console.
  sendMessage({
    title: `${custName}: Nurel 客户创建失败`,
    content,
    enTitle: `${custEnglishName}: Customer creation failed`,
    enContent,
    messageType: 'completeCustomerData',
  }).catch(console.error);
}
