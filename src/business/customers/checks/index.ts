/** Whether a customer is complete at a business event; whoever can complete it is told what is missing. */
import { getUsersByRoleCodeWithValid } from '@/admin/access';
import { demandTemplate } from '@/admin/templates';
import { init as loadDictionary } from '@/core/dictionary';
import { type BusinessDocument, type FormValues, strict } from '@/core/documents';
import { RequestFailure } from '@/core/request';
import { signedInUser } from '@/core/user';
import { getRelationConfig } from '@/forms/document/versions';
import { sendMessage } from '@/home/messages/service';
import type { Company, CustomerId } from '../records';
import { isOwnChild } from '../releasing';
import { type CheckResult, checkCustomerFieldExist } from './missing';
import { generateCheckResultMessage, generateEnCheckResultMessage } from './notices';
import { getCustomerDataSizeConfig, getCustomerFieldConfig, loadBusinessRuleConfig } from './sheets';

export { withFieldRights } from './flags';
export { loadBusinessRuleConfig } from './sheets';

type CustomerDocument = BusinessDocument<Company>;

/** Answers 1 when nothing is missing, else 0. Others read what was released, so that is what counts. */
export async function checkCustomerData(id: CustomerId, relationCode: string, checkTime: string): Promise<0 | 1> {
  // The sheets are read synchronously further down, so they must be loaded before the first rule
  // is asked for.
  await loadBusinessRuleConfig();
  const { mainSchema, children } = getRelationConfig(await demandTemplate(relationCode));
  const { code = '', collectionName = '' } = mainSchema;
  const customer = await strict.getReleasedDocumentByUniqueId<CustomerDocument>({
    collectionName,
    serviceName: 'customer',
    id,
  });
  // A customer without a released copy is neither complete nor incomplete, so the caller gets a
  // failure and not a 0.
  if (!customer) throw new RequestFailure('missing');

  const { formData }: { formData: FormValues } = (customer as BusinessDocument).content;
  const results: CheckResult[] = [];
  // The template is fetched once for all documents of a schema. The customer's own form data goes
  // along, since rules of a child may refer to it.
  const checkFields = async (schemaCode: string, documents: readonly BusinessDocument[]) => {
    const template = await demandTemplate(schemaCode);
    for (const { content } of documents)
      results.push(...checkCustomerFieldExist(checkTime, schemaCode, content.formData, template, formData));
  };
  // Without a rule due at this event, neither the template nor, for children, the documents are
  // fetched for the field check.
  if (hasFieldRules(code, checkTime)) await checkFields(code, [customer as BusinessDocument]);
  for (const child of children.filter(isOwnChild)) {
    const place = { collectionName: `${child.collectionName}_res`, serviceName: 'customer' };
    const link = { customerId: id };
    if (hasFieldRules(child.code, checkTime)) {
      await checkFields(child.code, await strict.getDocuments({ ...place, condition: link }));
    }
    // `checkTime` of the sheet stays inside `count`, as its name is taken by the parameter. A
    // child without a row in the sheet has no `isCheck` and is skipped.
    const { appendCondition, minSize, notifyRole, isCheck, ...count } = getCustomerDataSizeConfig()[child.code] ?? {};
    if (isCheck !== 'Y' || count.checkTime !== checkTime) continue;
    // The extra condition must be valid JSON, or the whole check fails before any notice is sent.
    const more = appendCondition ? (JSON.parse(appendCondition) as object) : {};
    // The link comes last, so the extra condition can't replace the customer: {"contactRole":"3"}
    // for cust1001 asks for contactRole '3' and customerId 'cust1001'.
    const found = await strict.getDocuments({ ...place, condition: { ...more, ...link } });
    // One document found against a minimum of 2 goes on to be reported; two or more pass.
    if (found.length >= Number(minSize)) continue;
    const schema = await demandTemplate(child.code);
    results.push({
      type: 'dataSizeCheck',
      schemaCode: child.code,
      schema,
      minSize: Number(minSize),
      checkTime,
      notifyRole,
    });
  }
  // Told only after all children are checked, so that each receiver's results can be put together.
  await tell(customer, results);
  return results.length ? 0 : 1;
}

const hasFieldRules = (code: string, checkTime: string) =>
  Object.values(getCustomerFieldConfig()[code] ?? {}).some((rule) => rule.checkTime === checkTime);

/** One notice for each who has something to complete. */
async function tell(customer: CustomerDocument, results: readonly CheckResult[]): Promise<void> {
  // Results by receiver. One that concerns several people is listed under each of them.
  const checkResult: Record<string, CheckResult[]> = {};
  for (const result of results) {
    for (const userId of await receiversOf(result.notifyRole, customer.content.formData)) {
      checkResult[userId] = [...(checkResult[userId] ?? []), result];
    }
  }
  // Notices are in both languages, whatever that of the page is.
  if (results.length) await loadDictionary();
  for (const notifyUserId of Object.keys(checkResult)) {
    const told = { checkResult, notifyUserId, customer };
    const texts = { ...generateCheckResultMessage(told), ...generateEnCheckResultMessage(told) };
    await sendMessage({ ...texts, recvUserIdList: [notifyUserId], messageType: 'completeCustomerData' });
  }
}

/** Several expressions stand with commas between them. */
async function receiversOf(expressions = '', { primaryMG, assistMG, bdMG }: Company): Promise<string[]> {
  const current = signedInUser().currentUser?.id;
  // Sales, SA and BD stand for the managers named in the customer, CA and OP for whoever is signed
  // in and runs the check.
  const people: Record<string, string | undefined> = {
    Sales: primaryMG,
    SA: assistMG,
    BD: bdMG,
    CA: current,
    OP: current,
  };
  // The parts aren't trimmed, so a space after a comma would make an expression unknown.
  const found = await Promise.all(
    expressions.split(',').map(async (expression) => {
      // A known expression without a person behind it gives nobody and isn't logged as unknown.
      if (expression in people) return people[expression] ?? [];
      // 'Role-X' stands for the users who have the role X. Whatever fits neither form is logged
      // and skipped, so the other receivers are still told.
      const [, role] = /^Role-(.+)$/.exec(expression) ?? [];
      if (role) return (await getUsersByRoleCodeWithValid(role, 'ALL', true)).map(({ id }) => id);
      console.error(`存在无法识别的消息接收表达式: ${expression}`);
      return [];
    }),
  );
  // Somebody who holds two of the parts is named once, or the same gap would appear twice in the
  // notice.
  return [...new Set(found.flat())];
}
