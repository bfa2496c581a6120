/**
 * Whom an application on existing limits concerns: the customers of these limits, what other limits they have, and who
 * stands behind those. It is gathered into the application once by itself, and again when the user asks for it.
 */
import type { CustomerId } from '@/business/customers';
import { type FormValues, formFields, released, strict, whereForm } from '@/core/documents';
import { type Step, writeInSteps } from '@/core/steps';
import { trStr } from '@/core/utilsI18n';
import { fieldsOf, storedQuery } from '@/engine/rules/otherDocuments';
import { taskGuide } from '@/workflow/guide';
import { isComplete, type UnitPlace } from '@/workflow/records';
import { limitsInForce, limitsOf, partiesOf, withNumbers } from '../limits/limits';
import { APPLICATION, CHOICE, choiceField, type Guarantee, LIMIT, PARTY, type Party } from '../records';

/** A limit that a customer has, and whether it is being decided on. */
interface Standing {
  custId: CustomerId;
  custName?: string;
  limitId?: string;
  limitCode?: string;
  /** "1" while a process on it runs. */
  approvalStatus: string;
  /** "1" when that is the process of this application. */
  isCurrFlow: string;
}

interface Gathered {
  customerList: Party[];
  customerListMain: Standing[];
  customerListGua: [];
  customerListGua1: (Guarantee & FormValues)[];
}

const isMain = ({ custRole }: Party) => custRole === PARTY.own || custRole === PARTY.shares;

/** Nothing when the limits have no customers. */
export async function gatherCustomers(applyId: string): Promise<Gathered | undefined> {
  const customers = await getLimitCustomer(applyId);
  if (!customers.length) return undefined;
  const main = await checkFlowing(applyId, customers.filter(isMain));
  const inForce = await limitsInForce(main.flatMap(({ limitId }) => limitId ?? []));
  const guarantees = new Map(inForce.map(({ uniqueId, content }) => [uniqueId, content.formData.guarantees]));
  /** Whoever only shares a limit here may have one of its own. */
  const ownLimit = (id: CustomerId) => main.find(({ custId }) => custId === id)?.limitId;
  return {
    customerList: sortCustCode(
      customers
        .filter(({ custRole }) => custRole !== PARTY.mortgagor && custRole !== PARTY.pledgor)
        .map((one) => (one.custRole === PARTY.shares ? { ...one, limitId: ownLimit(one.custId) } : one)),
    ),
    customerListMain: main,
    customerListGua: [],
    customerListGua1: main.flatMap(({ custId, custName, limitId, limitCode, approvalStatus, isCurrFlow }) =>
      (guarantees.get(limitId ?? '') ?? []).map((guarantee) => ({
        ...guarantee,
        mainCustId: custId,
        mainCustName: custName,
        limitCode,
        approvalStatus,
        isCurrFlow,
        custName: guarantee.guarantorName,
      })),
    ),
  };
}

const getLimitCustomer = async (applyId: string) => withNumbers(partiesOf(await limitsOf(applyId)));

/** A row for each limit of each customer; customers without one have a row, too. */
async function checkFlowing(applyId: string, customers: readonly Party[]): Promise<Standing[]> {
  if (!customers.length) return [];
  const custIds = customers.map(({ custId }) => custId);
  const found = await strict.getDocumentsBySqlCodeAndNotPage<Standing>(
    storedQuery(released(LIMIT), 'LimitApply-checkFlowing', { custIds, applyId }),
  );
  return customers.flatMap(({ custId, custName }) => {
    const own = found.filter((one) => one.custId === custId);
    return own.length
      ? own.map((one) => ({ ...one, custName }))
      : [{ custId, custName, approvalStatus: '0', isCurrFlow: '0' }];
  });
}

/** By the customers' numbers, as texts. */
export const sortCustCode = <R extends { custCode?: string }>(rows: readonly R[]): R[] =>
  rows.toSorted(({ custCode: one = '' }, { custCode: other = '' }) => (one < other ? -1 : one > other ? 1 : 0));

/** Units that were right for the former customers only. */
const LATER = ['limitBasicInfo', 'custDocChoose'];

interface Place extends UnitPlace {
  applyId: string;
}

/**
 * Gathers the customers into the application. The first time it happens by itself; when the user asks for it again, what
 * was chosen for the former customers is taken back. False when the limits have no customers.
 */
export async function limitApplyRevalue(place: Place, isFirst: boolean): Promise<boolean> {
  const { applyId } = place;
  const gathered = await gatherCustomers(applyId);
  if (!gathered) return false;
  const fields = { ...gathered, isFirst: '0' };
  const name = trStr('授信申请', 'application');
  await writeInSteps([
    { name, write: (how) => strict.updateFields(fieldsOf(APPLICATION, applyId, fields), how) },
    { name, write: (how) => strict.updateFields(fieldsOf(released(APPLICATION), applyId, fields), how) },
    ...limitVersionRollback(place, isFirst),
  ]);
  return true;
}

function limitVersionRollback({ applyId, ...place }: Place, isFirst: boolean): Step[] {
  const page = { props: place };
  const { processDefinitionId, businessUnitEntitys } = place.taskGuideData;
  const choices: Step = {
    name: trStr('客户资料选择', 'choice of customers'),
    write: (how) =>
      strict.updateFields(
        {
          ...CHOICE,
          searchFactors: whereForm({ applyId }),
          fieldFactors: formFields({ [choiceField(processDefinitionId)]: [] }, 'list'),
        },
        how,
      ),
  };
  if (isFirst) return [choices];
  const reset = {
    customerList: [],
    selectCustIds: [],
    totalCreditAmount: '0',
    ...Object.fromEntries(['involvedCustomer', 'mainCustId', 'guarantorId', 'debtorId'].map((key) => [key, '[]'])),
  };
  const stale = businessUnitEntitys.filter(
    (unit) =>
      isComplete(unit) && (LATER.includes(unit.applicationDefinitionId) || unit.contextId === place.taskGuideContextId),
  );
  return [
    choices,
    { name: trStr('流程数据', 'data of the process'), write: () => taskGuide.setProcInstContext(page, reset) },
    ...stale.map(
      ({ contextId, name }): Step => ({
        name,
        write: () => taskGuide.startBusinessUnit(page, { taskGuideContextId: contextId }),
      }),
    ),
  ];
}
