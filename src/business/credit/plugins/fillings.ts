/** What is filled in before limits, requests and reports are stored. */
import type { FieldSchema, PluginCall } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { isEmptyValue } from '@/core/values';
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
    // A limit that has a code keeps it, so saving again draws no further number from the counter.
    if (!isEmptyValue(data.limitCode)) return true;
    // The settings are found by the function's name in the schema's own list of hooks; without an
    // entry, prefix and pattern fall back to empty text.
    const entry: LimitCodes = schema.beforeSave?.find((one) => one.function === 'checkLimitCode') ?? { function: '' };
    // Type '1' takes the second pair of settings, and every other value, also a missing one, takes
    // the first.
    const [limitTypeValue = '', limitTypePattern = ''] =
      data.limitType === '1'
        ? [entry.limitType1, entry.limitTypePattern1]
        : [entry.limitType0, entry.limitTypePattern0];
    const place = { serviceName: 'credit', collectionName: 'limit_credit_info' };
    const offered = { ...call, ...place, limitTypeValue, limitTypePattern };
    // The address may draw on the call and on the four values added to it; encoding keeps
    // characters such as '&' in a value from breaking the URL.
    const address = fillTemplate(entry.url, offered, encodeURIComponent);
    // With the prefix 'A' and the serial '0007' the code becomes 'A0007'.
    fill({ limitCode: limitTypeValue + (await serial(address, '编号生成失败,请联系管理员！')) });
    return true;
  },

  'credit/initReportPageData': markEmpty({
    widgets: ['InputWidget', 'TextAreaWidget', 'InputPopupWidget', undefined],
    // Only undefined counts here: an empty text, null or 0 in a report is left as it is.
    isEmpty: (name, data) => data[name] === undefined,
  }),
  'credit/initRequestPageData': markEmpty({
    widgets: ['InputWidget', 'SelectParamWidget', 'TextAreaWidget', 'InputPopupWidget', 'QueryListPopupWidget'],
    // Wider than for reports: empty text, null, 0, false and a list without entries are marked
    // too.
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
    // Goes by the schema's properties, so a field that the data lack entirely is found as well.
    const missing = Object.entries(schema.properties ?? {})
      .filter(([name, field]) => widgets.includes(widgetOf(field)) && isEmpty(name, data))
      .map(([name]) => [name, NOTHING]);
    const lists = Object.entries((params ?? {}) as Record<string, readonly string[]>)
      .filter(([name]) => Array.isArray(data[name]))
      .map(([name, columns]) => {
        const marks = Object.fromEntries(columns.map((column) => [column, NOTHING]));
        // The row is spread over the marks, so a key it has wins: with columns a and b, { a: 1 }
        // becomes { a: 1, b: 'N/A' }.
        return [name, (data[name] as FormValues[]).map((row) => ({ ...marks, ...row }))];
      });
    // Lists come last and win over a mark under the same name, so an empty list named in the
    // params stays a list.
    fill(Object.fromEntries([...missing, ...lists]));
    return true;
  };
}

const marked: Settings = { params: { kind: 'json', label: ['列表字段及其列', 'Lists with their columns'] } };
/**
 * The built keys must match the names that checkLimitCode reads, such as limitType0 and
 * limitTypePattern0.
 */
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
    'credit/initReportPageData': marked,
    'credit/initRequestPageData': marked,
  },
};

export const titles: RuleTitles = {
  beforeSave: {
    checkLimitCode: ['生成额度编号', 'Numbers a limit'],
    'credit/initReportPageData': ['补全授信报告的标记', 'Marks of a credit report'],
    'credit/initRequestPageData': ['补全授信申请的标记', 'Marks of a credit application'],
  },
};
