/** Fields that are filled just before a document is stored. */
import type { FieldSchema, PluginCall } from '@/admin/templates/types';
import dayjs, { type Dayjs } from '@/core/dayjs';
import type { FormValues } from '@/core/documents';
import { isEmptyValue } from '@/core/values';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { BeforeSaveCall, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { fillTemplate } from '@/engine/rules/ruleTexts';
import type { Settings } from '@/engine/settings';

type Hook = Rules['beforeSave'][string];

/** These settings stand beside the name of the function. */
interface LimitCodes extends PluginCall {
  url?: string;
  limitType0?: string;
  limitType1?: string;
  limitTypePattern0?: string;
  limitTypePattern1?: string;
}

export const beforeSave: Rules['beforeSave'] = {
  /** The code of a limit, whose kind has a prefix and a counter of its own. */
  async checkLimitCode(call, { serial }) {
    const { data, schema, fill } = call;
    if (!isEmptyValue(data.limitCode)) return true;
    const entry: LimitCodes = schema.beforeSave?.find((one) => one.function === 'checkLimitCode') ?? { function: '' };
    const [limitTypeValue = '', limitTypePattern = ''] =
      data.limitType === '1'
        ? [entry.limitType1, entry.limitTypePattern1]
        : [entry.limitType0, entry.limitTypePattern0];
    const place = { serviceName: 'credit', collectionName: 'limit_credit_info' };
    const offered = { ...call, ...place, limitTypeValue, limitTypePattern };
    const address = fillTemplate(entry.url, offered, encodeURIComponent);
    fill({ limitCode: limitTypeValue + (await serial(address, '编号生成失败,请联系管理员！')) });
    return true;
  },

  async receiptApply({ state, fill }, { serial }) {
    const { receiptNo } = state.currentFormData;
    const isMissing = receiptNo === undefined || receiptNo === null || receiptNo === ' ';
    const address = '/api/param/serialNumber?moduleCode=receipt&pattern=00000';
    fill({ receiptNo: isMissing ? `1${await serial(address, '编号生成失败,请联系管理员！')}` : receiptNo });
    return true;
  },

  /** The managers who share a customer follow from its first one. */
  async custOP({ state, fill }, { strict }) {
    const { primaryMG, shareMG, bdMG } = state.currentFormData;
    const isFirstKnown = !isEmptyValue(primaryMG);
    if (isFirstKnown && (isEmptyValue(shareMG) || shareMG === 'undefined')) {
      const place = { serviceName: 'customer', collectionName: 'operation_working_mapping' };
      const row = await strict.getDocumentBySqlCode<FormValues>(storedQuery(place, 'custOP', { primaryMG }));
      const managers = (row?.op1 ? [row.op1] : [row?.op2, row?.op3]).filter((id) => !isEmptyValue(id));
      if (managers.length) fill({ shareMG: managers });
    }
    if (isFirstKnown) fill({ _isValidateSa: true });
    if (!isEmptyValue(bdMG)) fill({ _isValidateBD: true });
    return true;
  },

  formatDateToYYYYMMDD({ params, state, fill }) {
    const format = typeof params === 'string' && params ? params : 'YYYY-MM-DD';
    const dates = Object.entries(state.currentFormData).filter((entry): entry is [string, Dayjs] =>
      dayjs.isDayjs(entry[1]),
    );
    if (dates.length) fill(Object.fromEntries(dates.map(([name, date]) => [name, date.format(format)])));
    return true;
  },

  'credit/initReportPageData': markEmpty({
    widgets: ['InputWidget', 'TextAreaWidget', 'InputPopupWidget', undefined],
    isEmpty: (name, data) => data[name] === undefined,
  }),
  'credit/initRequestPageData': markEmpty({
    widgets: ['InputWidget', 'SelectParamWidget', 'TextAreaWidget', 'InputPopupWidget', 'QueryListPopupWidget'],
    isEmpty: (name, data) => !data[name] || (Array.isArray(data[name]) && !data[name].length),
  }),
};

interface Marking {
  /** Of fields with these widgets; nothing stands for fields without one. */
  widgets: readonly (string | undefined)[];
  isEmpty: (name: string, data: FormValues) => boolean;
}

const NOTHING = 'N/A';

/** Reports and requests say "N/A" where nothing is known, in rows for the columns that the schema lists. */
function markEmpty({ widgets, isEmpty }: Marking): Hook {
  const widgetOf = ({ uiSchema }: FieldSchema) => uiSchema?.uiWidget?.widgetName;
  return ({ params, schema, state, fill }: BeforeSaveCall) => {
    const data = state.currentFormData;
    const missing = Object.entries(schema.properties ?? {})
      .filter(([name, field]) => widgets.includes(widgetOf(field)) && isEmpty(name, data))
      .map(([name]) => [name, NOTHING]);
    const lists = Object.entries((params ?? {}) as Record<string, readonly string[]>)
      .filter(([name]) => Array.isArray(data[name]))
      .map(([name, columns]) => {
        const marks = Object.fromEntries(columns.map((column) => [column, NOTHING]));
        return [name, (data[name] as FormValues[]).map((row) => ({ ...marks, ...row }))];
      });
    fill(Object.fromEntries([...missing, ...lists]));
    return true;
  };
}

const marked: Settings = { params: { kind: 'json', label: ['列表字段及其列', 'Lists with their columns'] } };
const kinds = ['0', '1'].map(
  (kind): Settings => ({
    [`limitType${kind}`]: { kind: 'text', label: [`额度类型${kind}的前缀`, `Prefix of limits of type ${kind}`] },
    [`limitTypePattern${kind}`]: { kind: 'text', label: [`额度类型${kind}的流水号格式`, `Serials of type ${kind}`] },
  }),
);

export const settings: RuleSettings = {
  beforeSave: {
    checkLimitCode: {
      ...kinds[0],
      ...kinds[1],
      url: { kind: 'text', label: ['流水号地址', 'Address of the counter'] },
    },
    formatDateToYYYYMMDD: { params: { kind: 'text', label: ['日期格式', 'Format'], default: 'YYYY-MM-DD' } },
    'credit/initReportPageData': marked,
    'credit/initRequestPageData': marked,
  },
};

export const titles: RuleTitles = {
  beforeSave: {
    checkLimitCode: ['生成额度编号', 'Numbers a limit'],
    receiptApply: ['生成收据申请编号', 'Numbers an application for a receipt'],
    custOP: ['带出共享客户的经理', 'Managers who share the customer'],
    formatDateToYYYYMMDD: ['日期只保留年月日', 'Dates without the time'],
    'credit/initReportPageData': ['补全授信报告的标记', 'Marks of a credit report'],
    'credit/initRequestPageData': ['补全授信申请的标记', 'Marks of a credit application'],
  },
};
