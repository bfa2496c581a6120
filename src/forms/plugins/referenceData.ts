/** Reference data that a form or a list has at hand while it is open. */
import { cloneDeep } from 'lodash-es';
import { getParsedTemplateByCode } from '@/admin/templates';
import dayjs from '@/core/dayjs';
import type { BusinessDocument, FormValues } from '@/core/documents';
import { computeSettings, findData, findPropToValue, scopeOf } from '@/core/expressions';
import { multiply } from '@/core/money';
import type { FormPageHandle } from '@/engine/contract';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { PluginServices, RefDataCall, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { getSchemaValue } from '@/engine/schemaValue';
import type { Settings } from '@/engine/settings';
import { getReadonlyPage } from '@/engine/shown';

interface DocumentParams {
  serviceName?: string;
  collectionName: string;
  /** Path of the id in the properties of the screen. */
  id: string;
}

const idFor = (params: unknown, context: object) => {
  const { serviceName = 'archive', collectionName, id } = params as DocumentParams;
  return { serviceName, collectionName, id: findData(context, id) as string | undefined };
};

export const refData: Rules['refData'] = {
  /** The record's fields with the form's values over them. */
  async getDocumentByUniqueId({ params, context }, { strict }) {
    const { id, ...place } = idFor(params, context);
    if (!id) {
      console.error('未找到id', context, (params as DocumentParams).id);
      return {};
    }
    return merged(await strict.getDocumentByUniqueId({ ...place, id }));
  },

  /** The form's values, with the whole record as `document`. */
  async getDocumentById({ params, context }, { strict }) {
    const { id, ...place } = idFor(params, context);
    return (id && valuesOf(await strict.getDocumentById({ ...place, id }))) || {};
  },

  /** The first document whose values are those of `condition`. */
  async getDocumentByExampleFormData({ params }, { strict }) {
    const { condition, collectionName } = params as { condition: object; collectionName: string };
    const [first] = await strict.getDocuments({ condition, collectionName });
    return valuesOf(first) ?? {};
  },

  /** A document; a work item that shows what it has stored itself gets that version. */
  async getMasterDocument({ params, context }, { strict, taskGuide }) {
    const { uniqueIdLocation, commitIdLocation, serviceName = 'archive', collectionName } = params as MasterParams;
    const place = { serviceName, collectionName };
    const id = findData(context, uniqueIdLocation ?? '') as string | undefined;
    const commitId = findData(context, commitIdLocation ?? '') as string | undefined;
    const guide = taskGuide();
    const isOwnVersion = guide.inTaskGuideWorkSpace({ props: context }) && guide.isShowStaticData({ props: context });
    if (isOwnVersion && commitId) return merged(await strict.getDocumentByCommitId({ ...place, commitId }));
    return id ? merged(await strict.getDocumentByUniqueId({ ...place, id })) : {};
  },

  /** A document as the form that stands around shows it: where a step is looked back at, as it was then. */
  async getNewOrJaversDocumentByUniqueId({ params, context }, { strict, taskGuide }) {
    const settings = computeSettings(cloneDeep(params), { props: context }) as VersionParams;
    const { serviceName = 'archive', collectionName, uniqueId } = settings;
    const editor = context._SysDocumentEdit as FormPageHandle | undefined;
    const guide = taskGuide();
    const read = async () => {
      if (!uniqueId) return undefined;
      const isPast = editor && guide.inTaskGuideWorkSpace(editor) && getReadonlyPage(editor, editor.state);
      if (!isPast) return strict.getDocumentByUniqueId({ serviceName, collectionName, id: uniqueId });
      const { latestWid, latestTime } = await guide.getWorkItemAttrs(editor);
      const step = { flowId: guide.getProcInstId(editor), workItemId: latestWid, commitTime: latestTime };
      const [first] = await strict.getDocumentsByFlowHistory({
        ...step,
        serviceName,
        uniqueId,
        collection: collectionName,
      });
      return first;
    };
    return valuesOf(await read()) ?? { document: {} };
  },

  /** What the query answers that the schema keeps under the same key. */
  async getDocumentByCommand(call, { strict }) {
    const query = queryOf(call);
    return query ? merged(await strict.getDocumentByRefData(query)) : {};
  },

  async getDocumentsByCommand(call, { strict }) {
    const query = queryOf(call);
    return query ? strict.getDocumentsByRefData(query) : {};
  },

  /** How much of its limit a customer has used, measured by the months of a year that begins in October. */
  async getChecklist(call, { strict }) {
    const query = queryOf(call);
    const { activationAmt, limitAmount } = query ? merged(await strict.getDocumentByRefData(query)) : {};
    const { selectDate } = (call.context.refData ?? {}) as { selectDate?: string };
    const months = ((dayjs(selectDate).month() + 3) % 12) + 1;
    const ratio = multiply(activationAmt, 12) / multiply(limitAmount, months);
    return { quorlen3: ratio > 0.5 ? '12' : ratio > 0 ? '13' : '14' };
  },

  /** The cost of funds for each term, or the next parameters that come into force. */
  async getPricingParameter({ params }, { strict, now }) {
    const place = params as { serviceName: string; collectionName: string };
    if (place.collectionName !== 'multiple_fund_cost_rate') {
      const [next] = await strict.getDocumentsBySqlCodeAndNotPage<FormValues>(
        storedQuery(place, 'getPricingParameter-referenceData'),
      );
      return next?.referenceData;
    }
    const today = dayjs(now()).format(DAY);
    return Promise.all(
      TERMS.map(async (term) => {
        const rates = await strict.getDocumentsBySqlCodeAndNotPage<FormValues>(
          storedQuery(place, 'getPricingParameter-multipleFundCostRate', { term }),
        );
        const rate = rates.find(({ effectiveDate }) => String(effectiveDate) <= today);
        return { term, multipleFundCostRate: rate?.multipleFundCostRate ?? 0 };
      }),
    );
  },

  getSchemaByCode({ params, context }) {
    const setting = (name: string) => getSchemaValue<string>(context, params as object, name);
    return getParsedTemplateByCode(setting('code') ?? '', setting('serviceName'));
  },

  /** From the first day of this month to the last of the next. */
  getDate: (_, services) => monthsFromNow(2, services),
  /** This month. */
  getDateByDebtor: (_, services) => monthsFromNow(1, services),
};

const DAY = 'YYYY-MM-DD';
const TERMS = ['0', '1', '2', '3', '4', '5'];

function monthsFromNow(count: number, { now }: PluginServices) {
  const first = dayjs(now()).startOf('month');
  return { firstDay: first.format(DAY), lastDay: first.add(count, 'month').subtract(1, 'day').format(DAY) };
}

interface MasterParams extends Omit<DocumentParams, 'id'> {
  uniqueIdLocation?: string;
  commitIdLocation?: string;
}
interface VersionParams extends Omit<DocumentParams, 'id'> {
  uniqueId?: string;
}

type Found = BusinessDocument | null | undefined;

/** The fields of the record with the form's values over them. */
const merged = (document: Found): FormValues => ({ ...document, ...document?.content?.formData });

/** The form's values, with the whole record beside them. */
const valuesOf = (document: Found): FormValues | undefined =>
  document?.content?.formData && { ...document.content.formData, document };

/**
 * The query of the schema's own entry, with the values for its places. The list of a form's rows has no template, so
 * there is none.
 */
function queryOf({ params, context, extInfo: { schemaCode, key } }: RefDataCall) {
  const { serviceName, collectionName, command } = params as Omit<DocumentParams, 'id'> & { command?: unknown };
  if (!schemaCode || !key) return undefined;
  const kvMap: FormValues = {};
  const stages: unknown = typeof command === 'string' ? JSON.parse(command) : cloneDeep(command);
  findPropToValue(stages, scopeOf({ props: context }), kvMap);
  return { serviceName, collectionName, schemaCode, key, bodyObject: { kvMap } };
}

const place: Settings = {
  'params.serviceName': { kind: 'service', label: ['模块名称', 'Service'], default: 'archive' },
  'params.collectionName': { kind: 'collection', label: ['集合名称', 'Collection'] },
};
const record: Settings = {
  ...place,
  'params.id': { kind: 'text', label: ['编号的位置', 'Path of the id'] },
};

const query: Settings = { ...place, 'params.command': { kind: 'json', label: ['查询', 'Query'] } };

export const settings: RuleSettings = {
  refData: {
    getDocumentByExampleFormData: {
      'params.collectionName': { kind: 'collection', label: ['集合名称', 'Collection'] },
      'params.condition': { kind: 'json', label: ['查询条件', 'Values that it must have'] },
    },
    getMasterDocument: {
      ...place,
      'params.uniqueIdLocation': { kind: 'text', label: ['编号的位置', 'Path of the id'] },
      'params.commitIdLocation': { kind: 'text', label: ['版本号的位置', "Path of the version's id"] },
    },
    getNewOrJaversDocumentByUniqueId: {
      ...place,
      'params.uniqueId': { kind: 'text', label: ['编号', 'Id'], isComputed: true },
    },
    getDocumentByCommand: query,
    getDocumentsByCommand: query,
    getChecklist: query,
    getPricingParameter: place,
    getDocumentByUniqueId: record,
    getDocumentById: record,
    getSchemaByCode: {
      'params.code': { kind: 'form', label: ['模板名称', 'Template'], isComputed: true },
      'params.serviceName': { kind: 'service', label: ['模块名称', 'Service'], isComputed: true },
    },
  },
};

export const titles: RuleTitles = {
  refData: {
    getDocumentByUniqueId: ['单据字段，表单优先', "Fields of a document under the form's"],
    getDocumentById: ['单据整条记录', 'Whole document'],
    getDocumentByExampleFormData: ['按字段值查找单据', 'Document found by its values'],
    getMasterDocument: ['主单据', 'Main document'],
    getNewOrJaversDocumentByUniqueId: ['单据当时的版本', 'Document as it was then'],
    getDocumentByCommand: ['查询的第一条记录', 'First record of a stored query'],
    getDocumentsByCommand: ['查询的全部记录', 'Records of a stored query'],
    getChecklist: ['客户额度使用情况', 'How much of a limit is used'],
    getPricingParameter: ['资金成本参数', 'Costs of funds'],
    getSchemaByCode: ['模板', 'Template'],
    getDate: ['本月初至下月末', 'This month and the next'],
    getDateByDebtor: ['本月', 'This month'],
  },
};
