/** The discount labels that an application for credit gives to its debtors. */
import { keptBy } from '@/admin/templates';
import type { Company, CustomerId } from '@/business/customers';
import { businessDate } from '@/core/clock';
import { type BusinessDocument, released, strict } from '@/core/documents';
import { englishNameIn } from '@/core/utilsI18n';
import { idsIn } from '@/core/values';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { UnitChecks } from '@/workflow/checks';
import { companies, getPaymentMode } from './discountLabelFunctions';
import { DISTRIBUTION, type DiscountLabel, type Distributed, isInForce, isMeantFor, LABEL } from './records';

/**
 * `id` and `debtorId` both carry the key by which the customer was looked up. `debtorCode` is a
 * different value, taken from the `custId` field of the company record.
 */
export interface DebtorRow extends Distributed {
  id: CustomerId;
  debtorCode: string;
  debtorNameCn: string;
  debtorNameEn: string;
  businessUnit: string;
  transportationSubtype: readonly string[];
  custProperty: readonly string[];
  relevanceDivision: readonly string[];
  paymentMode: readonly string[];
  startDate: string;
}

/**
 * One value, several or none, as the company records have it. `listOf` turns each shape into a
 * list.
 */
type Several = string | readonly string[] | null;

interface Debtor extends Pick<Company, 'custId' | 'custName' | 'custEnglishName'> {
  businessUnit?: string;
  transportationSubtype?: Several;
  custProperty?: Several;
  relevanceDivision?: Several;
}

/**
 * Here `custId` is compared with the customer's key, unlike `custId` in `Debtor`, which ends up as
 * the code that people see. Mixing up the two would leave every debtor without a limit.
 */
interface LimitRow {
  custId?: CustomerId;
  limitId?: string;
  startDate?: string;
}

const OTHER_TECHNOLOGY = '3';
/**
 * `'a'` gives `['a']`, a list stays as it is, and null, undefined and the empty string give `[]`.
 */
const listOf = (value: Several | undefined): readonly string[] => (value ? [value].flat() : []);

/** The debtors of an application with what a choice of labels goes by. */
export async function debtorsOf(applyId: string, custIdList: string): Promise<DebtorRow[]> {
  // Without debtors there is nothing to ask, so neither query is sent.
  const ids = idsIn(custIdList);
  if (!ids.length) return [];
  const place = { collectionName: 'limit_credit_info_res', serviceName: 'credit' };
  const [limits, found] = await Promise.all([
    strict.getDocumentsBySqlCodeAndNotPage<LimitRow>(storedQuery(place, 'CheckoutDiscountLabel', { applyId })),
    companies(ids),
  ]);
  // Each id gives a list of one row or none. `Promise.all` keeps the order of the ids even when
  // payment modes arrive in another order.
  const rows = ids.map(async (id): Promise<DebtorRow[]> => {
    const debtor = found.get(id) as Debtor | undefined;
    if (!debtor) return [];
    // If a debtor has several limits, the last one returned counts. If it has none, `limitId` and
    // `startDate` become empty strings and the debtor still gets its row.
    const { limitId = '', startDate = '' } = limits.findLast(({ custId }) => custId === id) ?? {};
    const { custId = '', custName = '', custEnglishName = '', businessUnit = '' } = debtor;
    // Read before the row is built, because an empty list has two outcomes: it becomes `['']` for
    // business unit `'3'` and stays `[]` for any other.
    const subtypes = listOf(debtor.transportationSubtype);
    return [
      {
        id,
        debtorId: id,
        debtorCode: custId,
        debtorNameCn: custName,
        debtorNameEn: custEnglishName,
        businessUnit,
        transportationSubtype: !subtypes.length && businessUnit === OTHER_TECHNOLOGY ? [''] : subtypes,
        custProperty: listOf(debtor.custProperty),
        relevanceDivision: listOf(debtor.relevanceDivision),
        paymentMode: await getPaymentMode({ limitId }),
        startDate,
      },
    ];
  });
  // Flattening removes the empty lists of ids for which no company was found, so the result can be
  // shorter than `ids`.
  return (await Promise.all(rows)).flat();
}

export type LabelDocument = BusinessDocument<DiscountLabel>;

/** All labels that can be given just now, and the one at hand, which may still have to come into force. */
export async function labelsToGive(atHand?: string): Promise<LabelDocument[]> {
  const labels: LabelDocument[] = await strict.getDocuments({ ...released(LABEL) });
  // Read once, so that all labels are measured against the same day.
  const today = businessDate();
  // The label at hand passes whatever its dates are. Without `atHand` the first test matches no
  // label, and only the dates decide.
  return labels.filter(({ uniqueId, content }) => uniqueId === atHand || isInForce(content.formData, today));
}

/** What people call a label, with its number. */
export const titleOf = (label: DiscountLabel): string =>
  `${label.discountLabelCode ?? ''} ${englishNameIn(label, 'discountLabelName') ?? label.discountLabelName ?? ''}`.trim();

/**
 * An unknown id, no id and a label without a name all give the empty string, so callers need no
 * check of their own.
 */
export const nameIn = (labels: readonly LabelDocument[], id: string | undefined): string =>
  labels.find(({ uniqueId }) => uniqueId === id)?.content.formData.discountLabelName ?? '';

/** Those that are meant for a customer, as options to choose from. */
export const optionsFor = (labels: readonly LabelDocument[], custId: CustomerId) =>
  labels
    .filter(({ content }) => isMeantFor(content.formData, custId))
    .map(({ uniqueId, content: { formData } }) => ({
      value: uniqueId,
      label: titleOf(formData),
    }));

/** Between the choice and its approval a label may run out: the analyst chooses again before others decide. */
export const distributionChecks: UnitChecks = {
  async beforeOperation({ operation, context }) {
    const { checkDiscountLabelId: id } = await context();
    // Returning undefined lets the operation go on. Only `submit` is checked, and only once a
    // stored distribution is named in the context.
    if (!id || operation.applicationDefinitionEntity.id !== 'submit') return undefined;
    // `labelsToGive` gets no label at hand here, so a chosen label must itself be in force today.
    const [document, labels] = await Promise.all([
      strict.getDocumentByUniqueId<BusinessDocument<{ distributionList?: readonly DebtorRow[] }>>({
        ...(await keptBy('distributionDLabel', DISTRIBUTION)),
        id: String(id),
      }),
      labelsToGive(),
    ]);
    // Debtors without a label are passed over. The refusal names the first debtor with an expired
    // label; a second one shows up at the next submit.
    const late = document?.content.formData.distributionList?.find(
      ({ discountLabelId }) => discountLabelId && !labels.some(({ uniqueId }) => uniqueId === discountLabelId),
    );
    return late
      ? {
          refuse: [
            `${late.debtorNameCn}的折扣标签已失效，请重新选择`,
            `The discount label of ${late.debtorNameEn} has run out, please choose again`,
          ],
        }
      : undefined;
  },
};
