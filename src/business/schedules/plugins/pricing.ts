/** Rates and repayment structures by which deals are priced: one for each day, term or name. */
import { paramUtil } from '@/admin/params';
import type { BusinessDocument, FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { Place } from '@/engine/rules/holding';
import { fieldsOf, storedQuery } from '@/engine/rules/otherDocuments';
import type { BeforeSaveCall, PluginServices, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { refusing } from '@/engine/rules/refusing';
import { isAnother } from '@/forms/plugins/duplicates';

type Found = Partial<BusinessDocument>;

/** Fund costs have a rate for each term; other rates have one for each day. */
const FUND_COSTS = { serviceName: 'rent', collectionName: 'multiple_fund_cost_rate' };
const SCHEMAS = { serviceName: 'rent', collectionName: 'price_schema' };
const RETIRED = { state: '0' };

/**
 * Gives the text that checkTimes and multipleFundCreateDocuments return in place of false. Without
 * a term, or when its label comes back empty, the sentence speaks of the date alone.
 */
async function dayIsTaken(term?: unknown): Promise<string> {
  const title = term === undefined ? '' : paramUtil.display(await paramUtil.get('limitYear'), Number(term));
  return trStr(
    `${title ? `${title}的` : '该'}生效日期已存在，请重新输入！`,
    `This effective date${title && ` for ${title}`} already exists, please enter another!`,
  );
}

interface Structure {
  query: string;
  /** By what two structures are the same. */
  values: readonly string[];
  /**
   * Left out, the question is put whenever the values are filled in and another such structure
   * exists.
   */
  isAsked?: (form: FormValues) => boolean;
  title: readonly [chinese: string, english: string];
}

/** Of structures that are the same, the user may retire the others. */
const replacing =
  ({ query, values: names, isAsked, title }: Structure) =>
  async ({ state, afterSave }: BeforeSaveCall, { strict, ask }: PluginServices): Promise<boolean> => {
    const form = state.currentFormData;
    // An unfilled value compares with nothing, so the save goes on without a query. The test is
    // for false itself: a missing isAsked gives undefined, which must not skip the question.
    if (names.some((name) => isEmptyValue(form[name])) || isAsked?.(form) === false) return true;
    const own = state.auditFormData?.uniqueId ?? '';
    const values = { ...Object.fromEntries(names.map((name) => [name, form[name]])), lableId: own };
    const found = await strict.getDocumentsBySqlCodeAndNotPage<Found>(storedQuery(SCHEMAS, query, values));
    // The document being saved must not retire itself. With the own id a and the records a, b and
    // one without an id, [b] remains.
    const others = found.flatMap(({ uniqueId }) => (uniqueId && uniqueId !== own ? uniqueId : []));
    if (!others.length) return true;
    const question = { title: trStr(...title), okText: trStr('确认', 'Save') };
    // A refusal returns before afterSave has been given anything, so the other structures keep
    // their state.
    if (!(await ask({ ...question, okButtonProps: { danger: true } }))) return false;
    others.forEach((uniqueId, at) => {
      // The retirement is handed over for after the save: written here, it would stand even if the
      // save then failed.
      afterSave({
        name: trStr(`停用原还款结构${at + 1}`, `retiring the former structure ${at + 1}`),
        write: (how) => strict.updateFields(fieldsOf(SCHEMAS, uniqueId, RETIRED), how),
      });
    });
    // True lets the save go on. The functions wrapped in refusing work the other way round: false
    // is no objection, a text is one.
    return true;
  };

export const beforeSave: Rules['beforeSave'] = {
  checkTimes: refusing('error', async (call, { strict }) => {
    const { data, params, props, state } = call;
    const { effectiveDate, term } = data;
    if (isEmptyValue(effectiveDate)) return false;
    const place = params as Place;
    const id = state.auditFormData?.uniqueId ?? props.id;
    const isOfTerm = place.collectionName === FUND_COSTS.collectionName;
    // A stored document is asked about by another query, which also gets its id. A fund cost with
    // an id takes checkTimes4, another new rate checkTimes1.
    const [fresh, stored] = isOfTerm ? ['checkTimes3', 'checkTimes4'] : ['checkTimes1', 'checkTimes2'];
    const values = { effectiveDate, ...(isOfTerm && { term }), ...(id ? { id } : undefined) };
    const found = await strict.getDocumentBySqlCode<Found>(storedQuery(place, id ? stored : fresh, values));
    return isAnother(found, call) && dayIsTaken(isOfTerm ? term : undefined);
  }),

  /** Makes a rate of each row. Saved again, the rows find their own rates and bring them up to date. */
  multipleFundCreateDocuments: refusing('error', async ({ data, afterSave }, { strict }) => {
    const { effectiveDate, state, createUser } = data;
    const rows = (data.listArry ?? []) as FormValues[];
    const own = rows.map(({ uniqueId }) => uniqueId);
    // As text, 12 and '12' count as one term in the search for doubles below.
    const terms = rows.map(({ term }) => String(term));
    // The terms are checked before anything goes to afterSave, so one taken term stops the whole
    // list.
    for (const [at, term] of terms.entries()) {
      const asked = storedQuery(FUND_COSTS, 'checkTimes3', { effectiveDate, term });
      const found = await strict.getDocumentBySqlCode<Found>(asked);
      // A rate found under the id of another row of this list is no conflict, since that row is
      // written in the same call. So two stored rows can swap their terms.
      const isTaken = Boolean(found?.content) && !own.includes(found?.uniqueId);
      // The query can't know of doubles within the unsaved list. For the terms 12, 24, 12 the
      // third has indexOf 0, less than its place 2, and is refused.
      if (isTaken || terms.indexOf(term) < at) return dayIsTaken(term);
    }
    const documents = rows.map(({ uniqueId, id, multipleFundCostRate }, at) => ({
      uniqueId,
      id,
      schemaUniqueCode: 'multipleFundCostRateInfo',
      content: { formData: { term: terms[at], multipleFundCostRate, createUser, effectiveDate, state } },
    }));
    if (documents.length)
      afterSave({
        name: trStr('资金成本率', 'the fund cost rates'),
        write: (how) => strict.upsertDocuments({ ...FUND_COSTS, documents }, how),
      });
    return false;
  }),

  pricingSchemaVerification: replacing({
    query: 'pricingSchemaVerification-historyDataResponse',
    values: ['segment', 'businessType', 'schemaMark'],
    isAsked: ({ schemaMark }) => schemaMark === '0',
    title: [
      '当前业务分类和当前业务领域已存在一条还款结构标识为“Default Schema”的记录，是否确认保存？',
      'This business category and field has a structure marked "Default Schema" already. Save this one in its place?',
    ],
  }),

  pricingSchemaVerificationPlus: replacing({
    query: 'pricingSchemaVerificationPlus',
    values: ['segment', 'schemaName'],
    title: [
      '已存在还款结构名称、业务领域相同的记录，是否确认保存？',
      'There is a structure of this name in this business field already. Save this one in its place?',
    ],
  }),
};

/**
 * Of these rules checkTimes alone reads params; its collectionName also decides whether the term
 * counts.
 */
export const settings: RuleSettings = {
  beforeSave: {
    checkTimes: {
      'params.serviceName': { kind: 'service', label: ['模块名称', 'Service'] },
      'params.collectionName': { kind: 'collection', label: ['集合名称', 'Collection'] },
    },
  },
};

export const titles: RuleTitles = {
  beforeSave: {
    checkTimes: ['价格期间不重叠', "Prices of one day don't overlap"],
    multipleFundCreateDocuments: ['每行生成一条资金成本', 'Makes a rate of each row'],
    pricingSchemaVerification: ['替换同类的默认还款结构', 'Replaces the default repayment structure'],
    pricingSchemaVerificationPlus: ['替换同名的还款结构', 'Replaces the repayment structure of the same name'],
  },
};
