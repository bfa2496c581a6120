/**
 * Tells the user which parties of an application or a limit the firm does no more business with. It only warns: nothing
 * is held up by it.
 */
import { uniqBy } from 'lodash-es';
import { paramUtil } from '@/admin/params';
import {
  type CustomerId,
  isStopped,
  markedAsStopped,
  type PartyKind,
  refuseAsStopped,
  releasedParty,
} from '@/business/customers';
import { type BusinessDocument, strict } from '@/core/documents';
import { message } from '@/core/notices';
import { strictRequest } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { limitsAfter } from '../limits/limits';
import { APPLICATION, type Guarantee, LIMIT, type Limit } from '../records';

/** "本流程涉及的<担保人><ZL001008><南京安和医疗集团有限公司>被标记了中止关系，请知晓。" */
const warn = (who: string) =>
  message.warning(
    `${trStr('本流程涉及的', 'Of those involved in this process, ')}${who}${trStr('被标记了中止关系，请知晓。', ' is marked: the relationship was stopped.')}`,
  );

/** A guarantor that has yet to be chosen is nobody. */
const guarantorOf = async ({ guarantorId, guarantorType = 'BP' }: Guarantee) =>
  guarantorId ? releasedParty(guarantorType, guarantorId) : undefined;

/** Guarantors, mortgagors and pledgors of a guarantee list that are marked. */
async function warnOfGuarantors(guarantees: readonly Guarantee[]): Promise<void> {
  const roles = guarantees.length ? await paramUtil.get('custRole') : [];
  for (const guarantee of guarantees) {
    const guarantor = await guarantorOf(guarantee);
    if (!guarantor || !isStopped(guarantor)) continue;
    // The codes of customer roles follow those of guarantees.
    warn(`<${paramUtil.display(roles, String(Number(guarantee.guaranteeType) + 1))}>${markedAsStopped(guarantor)}`);
  }
}

export async function checkGuaranteeRelShipProhibited(limitId: string): Promise<void> {
  const limit = await strict.getReleasedDocumentById<BusinessDocument<{ guarantees?: Guarantee[] }>>({
    ...LIMIT,
    id: limitId,
  });
  await warnOfGuarantors(limit?.content.formData.guarantees ?? []);
}

/** The controller of a customer may be a company or a person; the customer is named. */
export async function checkRelControlProhibiProhibited(applyId: string): Promise<void> {
  const application = await strict.getDocumentByUniqueId<
    BusinessDocument<{ BPlist?: { custUniqueId?: CustomerId }[] }>
  >({ ...APPLICATION, id: applyId });
  for (const { custUniqueId } of application?.content.formData.BPlist ?? []) {
    const customer = custUniqueId && (await releasedParty('BP', custUniqueId));
    const controller = customer ? customer.realControlPersonId : undefined;
    if (!customer || !controller) continue;
    const isMarked = async (kind: PartyKind) => {
      const found = await releasedParty(kind, controller);
      return Boolean(found && isStopped(found));
    };
    if ((await isMarked('BP')) || (await isMarked('person'))) {
      warn(`${markedAsStopped(customer)}${trStr('实控人', "'s controller")}`);
    }
  }
}

/** The customers of an application's limits, whoever shares them, and those who stand behind them, or will do so. */
export async function checkCustomerProhibitedRelationship(applyId: string, procDefId = ''): Promise<void> {
  const warned = new Set<CustomerId>();
  for (const { content } of await limitsAfter(applyId, procDefId)) {
    const { custId, shareCustomers = [], guarantees = [] } = content.formData;
    for (const id of [custId, ...shareCustomers.map((one) => one.custId)]) {
      if (!id || warned.has(id)) continue;
      warned.add(id);
      const customer = await releasedParty('BP', id);
      if (customer && isStopped(customer)) warn(markedAsStopped(customer));
    }
    const fresh = guarantees.filter(({ guarantorId = '' }) => !warned.has(guarantorId));
    for (const { guarantorId } of fresh) if (guarantorId) warned.add(guarantorId);
    await warnOfGuarantors(fresh);
  }
}

/** While a limit is new, nobody whom the firm gave up guarantees it or sells its receivables. False when somebody does. */
export async function checkSelectedCreditors({ guarantees = [], creditor = [] }: Limit): Promise<boolean> {
  const customers = await Promise.all([
    ...guarantees.map(guarantorOf),
    ...creditor.map((id) => (id ? releasedParty('BP', id) : undefined)),
  ]);
  const stopped = uniqBy(
    customers.flatMap((one) => (one && isStopped(one) ? one : [])),
    'custId',
  );
  for (const customer of stopped) refuseAsStopped(customer);
  return !stopped.length;
}

/** Tells those responsible that a guarantee was released. */
export const guaranteeReliefSendMail = (notice: object): Promise<unknown> =>
  strictRequest('/api/contract/guaranteeReliefSendMail', {
    method: 'POST',
    body: notice,
    quiet: true,
  });
