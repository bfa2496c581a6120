/** Puts together what the form of an assessment is drawn with. */
import { paramUtil } from '@/admin/params/paramUtil';
import type { TemplateRecord } from '@/admin/templates/types';
import { type CompanyDocument, type CustomerId, creditCodeOf, isStopped } from '@/business/customers';
import { type FormValues, strict, whereForm } from '@/core/documents';
import { freshKey } from '@/core/ids';
import { trStr } from '@/core/utilsI18n';
import { type Blocks, wrapSchema } from './blocks';
import { getIAFlowInfoByCustId } from './carriedOver';
import type { Answer } from './checklist';
import {
  getBpNumberInfo,
  getContactInfo,
  getCustomerHisInfoByCustId,
  getCustomerInfoByCustId,
  getGaoGuanInfo,
  getRatingInfo,
  getSellVolumeInfo,
  getShareholderInfo,
} from './facts';
import type { Fact, Kind } from './records';

/**
 * openAssessment gathers these parts once, and the page hands them on to the form it draws.
 */
export interface Opened {
  kind: Kind;
  /** Of the customers that are there. */
  ids: CustomerId[];
  /**
   * One text for all the customers; stampsOf stores it as BpNumber at the applying step, unless
   * the form has one already.
   */
  numbers: string;
  /** What the template's expressions read. */
  refData: Record<Fact, unknown>;
  /**
   * Bound to the customers as they were read at opening, so a later change of their records shows
   * only after opening again.
   */
  wrapSchema: (template: TemplateRecord) => TemplateRecord;
  /** Taken over from earlier assessments and checks, also into a stored form when its values are fetched anew. */
  known: FormValues;
  /** Only for a new form. */
  questions: Answer[];
}

/**
 * The customers come first, then what is held against them, then the rest at once, because each
 * stage needs the result of the one before. One failing query fails the whole opening, so no form
 * comes up with part of its facts missing.
 */
export async function openAssessment(
  kind: Kind,
  wanted: readonly CustomerId[],
  place: Pick<Blocks, 'isFirstStep' | 'isCA'>,
): Promise<Opened> {
  const customers = await getCustomerInfoByCustId(wanted);
  // Taken from the records found, so a wanted id without a record drops out here and in all that
  // follows.
  const ids = customers.map(({ uniqueId }) => uniqueId);
  const adverse = await adverseChecks(customers);
  const [shareholders, ratings, contacts, managers, sales, checkResult, { IAInfos, code }, codes, questions] =
    await Promise.all([
      getShareholderInfo(ids),
      getRatingInfo(ids),
      getContactInfo(ids),
      getGaoGuanInfo(ids, customers),
      getSellVolumeInfo(ids, customers),
      getCustomerHisInfoByCustId(customers),
      getIAFlowInfoByCustId(ids, kind, adverse),
      paramUtil.get('ISICCode'),
      paramUtil.get('introducerQuestion'),
    ]);
  // Without a code from the earlier assessments isKnown is false.
  const blocks = { kind, customers, shareholders, ratings, contacts, codes, isKnown: Boolean(code), ...place };
  return {
    kind,
    ids,
    numbers: getBpNumberInfo(customers),
    refData: {
      custId: ids,
      checkResult,
      ggInfo: managers.targets,
      sellVolumeInfo: sales.targets,
      sellTarget: sales.sellTarget,
      sellVolume: sales.targetss,
      resetInnerListId: freshKey(),
    },
    wrapSchema: (template) => wrapSchema(template, blocks),
    known: IAInfos,
    questions: questions.map(({ name, shortName }) => ({ itemId: name, item: shortName })),
  };
}

/** A line for each customer, to be answered; what the firm holds against it stands there. */
async function adverseChecks(customers: readonly CompanyDocument[]): Promise<FormValues[]> {
  const codeOf = ({ content }: CompanyDocument) => creditCodeOf(content.formData);
  // A customer without a credit code adds nothing to the codes asked for.
  const listed = await strict.getDocumentsByCondition({
    payLoad: {
      collectionName: 'black_customer',
      serviceName: 'customer',
      searchFactors: [
        ...whereForm({ blackStatus: 'in' }),
        ...whereForm({ unifiedCreditCode: customers.flatMap((one) => codeOf(one) ?? []) }, 'in'),
      ],
    },
  });
  // The lines keep the order of the customers, and a customer with nothing against it still gets
  // one, with an empty known.
  return customers.map((customer) => {
    const { custName, relationshipProhibitedReason } = customer.content.formData;
    const code = codeOf(customer);
    // Without the check for a code, a customer that has none would match an entry that has none
    // either.
    const entries = listed.filter(({ content }) => code && content.formData.unifiedCreditCode === code);
    // An entry without a reason still counts. Two entries, one with the reason "Overdue" and one
    // with none, give "Overdue; Blacklist" in English; the false of a customer that isn't stopped
    // is filtered out below.
    const reasons = [
      ...entries.map(({ content }) => content.formData.reasons || trStr('黑名单', 'Blacklist')),
      isStopped(customer.content.formData) && relationshipProhibitedReason,
    ];
    return { custName, known: reasons.filter(Boolean).join('; ') };
  });
}
